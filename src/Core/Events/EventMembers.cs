using System.Reflection;

namespace Core.Events;

/// <summary>
/// Finds an event's member by name, ignoring case: fields before properties, derived classes before their bases.
/// </summary>
static class EventMembers
{
    public const BindingFlags DeclaredMembers =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static MemberInfo? Find(Type eventClass, string name) =>
        Find(eventClass, name, static type => type.GetFields(DeclaredMembers))
        ?? Find(eventClass, name, static type => type.GetProperties(DeclaredMembers));

    public static Type TypeOf(MemberInfo member) =>
        member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    public static object? Read(MemberInfo member, Event from) =>
        member is FieldInfo field ? field.GetValue(from) : ((PropertyInfo)member).GetValue(from);

    static MemberInfo? Find(Type eventClass, string name, Func<Type, MemberInfo[]> members)
    {
        for (var type = eventClass; type != null && type != typeof(object); type = type.BaseType)
            foreach (var member in members(type))
                if (member.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                    return member;
        return null;
    }
}
