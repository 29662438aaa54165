using System.Reflection;
using System.Reflection.Emit;

namespace Engine;

/// <summary>
/// Sets a field or property. Compiles a setter on the third use, because most classes are injected only once.
/// </summary>
sealed class MemberSetter(MemberInfo member, Dependency dependency)
{
    Action<object, object?>? _fast;
    int _uses;

    public Dependency Dependency => dependency;

    public void Set(object target, object? value)
    {
        if (_fast == null)
        {
            _uses++;
            if (_uses >= 3)
                _fast = Compile();
        }
        if (_fast != null)
            _fast(target, value);
        else if (member is FieldInfo field)
            field.SetValue(target, value);
        else
            ((PropertyInfo)member).SetValue(target, value);
    }

    Action<object, object?> Compile()
    {
        var method = new DynamicMethod(
            member.Name,
            null,
            [typeof(object), typeof(object)],
            member.DeclaringType!,
            skipVisibility: true
        );
        var il = method.GetILGenerator();
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Castclass, member.DeclaringType!);
        il.Emit(OpCodes.Ldarg_1);
        il.Emit(OpCodes.Unbox_Any, dependency.Type);
        if (member is FieldInfo field)
            il.Emit(OpCodes.Stfld, field);
        else
            il.Emit(OpCodes.Callvirt, ((PropertyInfo)member).SetMethod!);
        il.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object?>>();
    }
}

/// <summary>
/// Calls an injection method. Compiles the call on the second use, when reflection would do so too.
/// </summary>
sealed class MethodCaller(MethodInfo method, Dependency[] dependencies)
{
    Action<object, object?[]>? _fast;
    bool _wasCalled;

    public Dependency[] Dependencies => dependencies;

    public void Call(object target, object?[] arguments)
    {
        if (_fast == null && _wasCalled)
            _fast = Compile();
        _wasCalled = true;
        if (_fast != null)
            _fast(target, arguments);
        else
            method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    Action<object, object?[]> Compile()
    {
        var call = new DynamicMethod(
            method.Name,
            null,
            [typeof(object), typeof(object?[])],
            method.DeclaringType!,
            skipVisibility: true
        );
        var il = call.GetILGenerator();
        il.Emit(OpCodes.Ldarg_0);
        il.Emit(OpCodes.Castclass, method.DeclaringType!);
        for (var i = 0; i < dependencies.Length; i++)
        {
            il.Emit(OpCodes.Ldarg_1);
            il.Emit(OpCodes.Ldc_I4, i);
            il.Emit(OpCodes.Ldelem_Ref);
            il.Emit(OpCodes.Unbox_Any, dependencies[i].Type);
        }
        il.Emit(OpCodes.Callvirt, method);
        if (method.ReturnType != typeof(void))
            il.Emit(OpCodes.Pop);
        il.Emit(OpCodes.Ret);
        return call.CreateDelegate<Action<object, object?[]>>();
    }
}
