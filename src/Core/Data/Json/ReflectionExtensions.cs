using System.Reflection;

namespace Core.Data;

public static class ReflectionExtensions
{
    public static bool IsNullable(this Type type) => Nullable.GetUnderlyingType(type) != null;

    /// <summary>
    /// This module and all of the program's own that name it among their references. Those not yet loaded are loaded: a saved record
    /// must find its class however early it is read. Libraries are signed and ours are not, so libraries stay where they are.
    /// </summary>
    public static List<Assembly> GetAllReferencedAssemblies(this Assembly module)
    {
        var seen = new HashSet<string>();
        var found = new List<Assembly> { module };
        var open = new Queue<Assembly>(AppDomain.CurrentDomain.GetAssemblies().Where(a => !a.IsDynamic && IsOurs(a.GetName())));
        foreach (var known in open) seen.Add(known.FullName!);
        while (open.TryDequeue(out var next))
        {
            var references = next.GetReferencedAssemblies();
            if (next != module && references.Any(r => r.FullName == module.FullName)) found.Add(next);
            foreach (var reference in references)
                if (IsOurs(reference) && seen.Add(reference.FullName) && TryLoad(reference) is { } loaded) open.Enqueue(loaded);
        }
        return found;
    }

    /// <summary>A library's own references may have been left out on purpose.</summary>
    static Assembly? TryLoad(AssemblyName name)
    {
        try { return Assembly.Load(name); }
        catch (IOException) { return null; }
    }

    static bool IsOurs(AssemblyName name) => name.GetPublicKeyToken() is null or [];
}
