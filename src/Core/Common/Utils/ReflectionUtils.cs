namespace Core.Common;

/// <summary>All classes of the game, from the framework up to the program that runs.</summary>
public static class ReflectionUtils
{
    static readonly Lazy<Type[]> All = new(() =>
        [.. typeof(ReflectionUtils).Assembly.GetAllReferencedAssemblies().SelectMany(module => module.GetTypes())]
    );

    public static IReadOnlyList<Type> GetAllTypes() => All.Value;

    /// <summary>Those that can stand where <typeparamref name="T"/> is wanted, abstract ones and itself included.</summary>
    public static IReadOnlyList<Type> GetAllTypesOf<T>() => Kinds<T>.Types;

    /// <summary>What a base class has comes again for each base class.</summary>
    public static IEnumerable<Type> GetTypeInterfaces(Type? type) =>
        type == null ? [] : type.GetInterfaces().Concat(GetTypeInterfaces(type.BaseType));

    static class Kinds<T>
    {
        public static readonly Type[] Types = [.. All.Value.Where(type => type.IsAssignableTo(typeof(T)))];
    }
}
