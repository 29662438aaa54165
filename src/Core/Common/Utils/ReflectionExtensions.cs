using System.Reflection;

namespace Core.Common;

public static class ReflectionExtensions
{
    public static bool IsNullable(this Type type) => Nullable.GetUnderlyingType(type) != null;

    /// <summary>This module and whatever the running program names that builds on it; each comes after those it needs.</summary>
    public static List<Assembly> GetAllReferencedAssemblies(this Assembly module)
    {
        var found = new List<Assembly> { module };
        var seen = new Dictionary<string, bool> { [module.FullName!] = true };
        if (Assembly.GetEntryAssembly() is { } program)
            BuildsOnIt(program.GetName());
        return found;

        bool BuildsOnIt(AssemblyName name)
        {
            if (seen.TryGetValue(name.FullName, out var known))
                return known;
            if (!IsBesideProgram(name))
                return seen[name.FullName] = false;
            var other = Assembly.Load(name);
            var isOurs = other.GetReferencedAssemblies().Count(BuildsOnIt) > 0;
            if (isOurs)
                found.Add(other);
            return seen[name.FullName] = isOurs;
        }
    }

    /// <summary>The standard library lies elsewhere.</summary>
    static bool IsBesideProgram(AssemblyName name) =>
        File.Exists(Path.Combine(AppContext.BaseDirectory, name.Name + ".dll"));
}
