using System.Reflection;

namespace Engine;

/// <summary>Sets an injected field or property.</summary>
sealed record MemberSetter(MemberInfo Member, Dependency Dependency)
{
    public void Set(object target, object? value)
    {
        if (Member is FieldInfo field)
            field.SetValue(target, value);
        else
            ((PropertyInfo)Member).SetValue(target, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }
}

/// <summary>Calls an injection method.</summary>
sealed record MethodCaller(MethodInfo Method, Dependency[] Dependencies)
{
    public void Call(object target, object?[] arguments) =>
        Method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
}
