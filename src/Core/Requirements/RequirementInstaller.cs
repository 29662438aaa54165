using System.Reflection;

namespace Core.Requirements;

/// <summary>Discovers and binds all requirement checkers.</summary>
public static class RequirementInstaller
{
    /// <summary>Binds the checkers that live as long as the project.</summary>
    public static void Install(DependencyContainer project)
    {
        project.Bind<RequirementChecker>().Eager();
        Install(project, scope => scope.Length == 0);
        if (Constants.Admin)
            foreach (var name in Unwritable())
                Log.Error($"[Requirements] {name} lacks [JsonPolymorph], so configurations cannot use it");
    }

    /// <summary>Binds the checkers scoped to one game state.</summary>
    public static void Install(DependencyContainer scene, Type state) => Install(scene, scope => scope.Contains(state));

    /// <summary>Returns the requirement classes that cannot be serialized.</summary>
    public static IEnumerable<string> Unwritable() =>
        from type in ReflectionUtils.GetAllTypesOf<IRequirement>()
        where !type.IsAbstract && JsonPolymorphBuilder.GetTarget(type) == null
        select type.Name;

    static void Install(DependencyContainer container, Func<Type[], bool> isWanted)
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
