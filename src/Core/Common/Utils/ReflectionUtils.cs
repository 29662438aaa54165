using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Core.Common;

/// <summary>Finds types in all of the game's assemblies.</summary>
public static class ReflectionUtils
{
    static readonly Lazy<Type[]> All = new(() =>
        [.. typeof(ReflectionUtils).Assembly.GetAllReferencedAssemblies().SelectMany(WrittenTypesOf)]
    );

    public static IReadOnlyList<Type> GetAllTypes() => All.Value;

    /// <summary>
    /// Returns the types assignable to <typeparamref name="T"/>, including abstract ones and itself.
    /// </summary>
    public static IReadOnlyList<Type> GetAllTypesOf<T>() => AssignableTypes<T>.Types;

    /// <summary>Returns the interfaces of a type and of each base class, with duplicates.</summary>
    public static IEnumerable<Type> GetTypeInterfaces(Type? type) =>
        type == null ? [] : type.GetInterfaces().Concat(GetTypeInterfaces(type.BaseType));

    /// <summary>Leaves out closures and state machines, which take longer to load than all other types.</summary>
    static unsafe Type[] WrittenTypesOf(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out var blob, out var length))
            return assembly.GetTypes();
        var metadata = new MetadataReader(blob, length);
        List<Type> types = [];
        foreach (var handle in metadata.TypeDefinitions)
            if (!metadata.StringComparer.StartsWith(metadata.GetTypeDefinition(handle).Name, "<"))
                types.Add(assembly.ManifestModule.ResolveType(MetadataTokens.GetToken(handle)));
        return [.. types];
    }

    static class AssignableTypes<T>
    {
        public static readonly Type[] Types = [.. All.Value.Where(type => type.IsAssignableTo(typeof(T)))];
    }
}
