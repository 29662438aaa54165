using System.Reflection;

namespace Core.Events;

/// <summary>Finds handlers with parameters that their event lacks and that would silently be empty.</summary>
public static class HandlerCheck
{
    // The entry assembly only starts the game, so it is not checked.
    static readonly Lazy<string[]> Game = new(() =>
        [.. Problems(ReflectionUtils.GetAllTypes().Where(type => type.Assembly != Assembly.GetEntryAssembly()))]
    );

    public static void Run()
    {
        foreach (var problem in Game.Value)
            Log.Error($"[EventDispatcher] {problem}");
    }

    /// <summary>
    /// Describes each mismatch. The type string's prefix names the event class; signals have no members.
    /// </summary>
    public static IEnumerable<string> Problems(IEnumerable<Type> types)
    {
        var all = types.ToList();
        var events = all.Where(type => type.IsSubclassOf(typeof(Event))).ToLookup(type => type.Name);
        foreach (var type in all)
        foreach (var handler in HandleMethodInfo.DeclaredBy(type))
        {
            if (!handler.TakesMembers)
                continue;
            var name = handler.Type.Split('.')[0];
            if (name.EndsWith("Signal", StringComparison.Ordinal))
                yield return $"{handler} takes arguments, but {handler.Type} has no members";
            else if (events[name].Any() && events[name].All(e => handler.FindUnmatchedNames(e).Any()))
                yield return $"{handler} takes members that {name} lacks: {string.Join(", ", handler.FindUnmatchedNames(events[name].First()))}";
        }
    }
}
