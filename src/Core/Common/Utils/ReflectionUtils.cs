namespace Core.Common;

/// <summary>Finds types in all of the game's assemblies.</summary>
public static class ReflectionUtils
{
    static readonly Lazy<Type[]> All = new(() =>
        [.. typeof(ReflectionUtils).Assembly.GetAllReferencedAssemblies().SelectMany(module => module.GetTypes())]
    );

    public static IReadOnlyList<Type> GetAllTypes() => All.Value;

    /// <summary>
    /// Returns the types assignable to <typeparamref name="T"/>, including abstract ones and itself.
    /// </summary>
    public static IReadOnlyList<Type> GetAllTypesOf<T>() => AssignableTypes<T>.Types;

    /// <summary>Returns the interfaces of a type and of each base class, with duplicates.</summary>
    public static IEnumerable<Type> GetTypeInterfaces(Type? type) =>
        type == null ? [] : type.GetInterfaces().Concat(GetTypeInterfaces(type.BaseType));

    static class AssignableTypes<T>
    {
        public static readonly Type[] Types = [.. All.Value.Where(type => type.IsAssignableTo(typeof(T)))];
    }
}
