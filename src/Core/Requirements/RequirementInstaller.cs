using System.Reflection;

namespace Core.Requirements;

/// <summary>Finds every checker of the program: a new condition is a class with its checker, and nothing else.</summary>
public static class RequirementInstaller
{
    /// <summary>Those that are there for the whole run.</summary>
    public static void Install(Container project)
    {
        project.Bind<RequirementChecker>().Eager();
        Install(project, scope => scope.Length == 0);
        if (Constants.Admin)
            foreach (var name in Unwritable())
                Log.Error($"[Requirements] {name} is no [JsonPolymorph]: configurations cannot ask for it");
    }

    /// <summary>Those that are there in one game state.</summary>
    public static void Install(Container scene, Type state) => Install(scene, scope => scope.Contains(state));

    /// <summary>Classes of conditions that would vanish when they are written.</summary>
    public static IEnumerable<string> Unwritable() =>
        from type in ReflectionUtils.GetAllTypesOf<IRequirement>()
        where !type.IsAbstract && JsonPolymorphBuilder.GetTarget(type) == null
        select type.Name;

    static void Install(Container container, Func<Type[], bool> isWanted)
    {
        foreach (var type in ReflectionUtils.GetAllTypesOf<IRequirementChecker>())
        {
            if (type.IsAbstract)
                continue;
            var mark = type.GetCustomAttribute<RequirementCheckerAttribute>();
            if (mark?.Autoinstall != false && isWanted(mark?.Scope ?? []))
                container.Bind(type, typeof(IRequirementChecker)).Eager();
        }
    }
}
