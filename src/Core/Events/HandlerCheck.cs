using System.Reflection;

namespace Core.Events;

/// <summary>Finds handlers that ask their event for something it has not: they would get empty values without a word.</summary>
public static class HandlerCheck
{
    /// <summary>Of the whole game. The program itself only starts it.</summary>
    static readonly Lazy<string[]> Game = new(() =>
        [.. Problems(ReflectionUtils.GetAllTypes().Where(type => type.Assembly != Assembly.GetEntryAssembly()))]
    );

    public static void Run()
    {
        foreach (var problem in Game.Value)
            Log.Error($"[EventDispatcher] {problem}");
    }

    /// <summary>The text before the point names the class of the event; one that ends in "Signal" has no members.</summary>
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
                yield return $"{handler} takes arguments, {handler.Type} has none to give";
            else if (events[name].Any() && events[name].All(e => handler.MissesIn(e).Any()))
                yield return $"{handler} wants what {name} has not: {string.Join(", ", handler.MissesIn(events[name].First()))}";
        }
    }
}
