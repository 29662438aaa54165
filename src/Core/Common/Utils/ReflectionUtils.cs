using System.Reflection;

namespace Core.Common;

/// <summary>All classes of the game, from the framework up to the program that runs.</summary>
public static class ReflectionUtils
{
    static readonly Lazy<Type[]> All = new(() => [.. Modules().SelectMany(module => module.GetTypes())]);

    public static IReadOnlyList<Type> GetAllTypes() => All.Value;

    /// <summary>Those that can stand where <typeparamref name="T"/> is wanted, abstract ones and itself included.</summary>
    public static IReadOnlyList<Type> GetAllTypesOf<T>() => Kinds<T>.Types;

    /// <summary>What a base class has comes again for each base class.</summary>
    public static IEnumerable<Type> GetTypeInterfaces(Type? type) =>
        type == null ? [] : type.GetInterfaces().Concat(GetTypeInterfaces(type.BaseType));

    /// <summary>The framework, and whatever the program names that builds on it; a module comes after those it needs.</summary>
    static List<Assembly> Modules()
    {
        var framework = typeof(ReflectionUtils).Assembly;
        var modules = new List<Assembly> { framework };
        var seen = new Dictionary<string, bool> { [framework.FullName!] = true };
        if (Assembly.GetEntryAssembly() is { } program) BuildsOnFramework(program.GetName());
        return modules;

        bool BuildsOnFramework(AssemblyName name)
        {
            if (seen.TryGetValue(name.FullName, out var known)) return known;
            if (!IsBesideProgram(name)) return seen[name.FullName] = false;
            var module = Assembly.Load(name);
            var isOurs = module.GetReferencedAssemblies().Count(BuildsOnFramework) > 0;
            if (isOurs) modules.Add(module);
            return seen[name.FullName] = isOurs;
        }
    }

    /// <summary>The standard library lies elsewhere.</summary>
    static bool IsBesideProgram(AssemblyName name) => File.Exists(Path.Combine(AppContext.BaseDirectory, name.Name + ".dll"));

    static class Kinds<T>
    {
        public static readonly Type[] Types = [.. All.Value.Where(type => type.IsAssignableTo(typeof(T)))];
    }
}
