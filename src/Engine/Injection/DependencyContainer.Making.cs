using System.Reflection;

namespace Engine;

public sealed partial class DependencyContainer
{
    /// <summary>
    /// Fills the members of all connected objects before it runs any injection method or hook, so that no method sees
    /// a partly injected dependency.
    /// </summary>
    void InjectTogether(ReadOnlySpan<object> targets, object[] extra)
    {
        _run.Depth++;
        try
        {
            foreach (var target in targets)
            {
                var plan = TypePlan.Of(target.GetType());
                Fill(target, plan, extra);
                _run.Filled.Enqueue(new(this, target, plan, extra));
            }
        }
        catch
        {
            foreach (var target in targets)
                Forget(target);
            if (_run.Depth == 1)
                _run.Forget();
            throw;
        }
        finally
        {
            _run.Depth--;
        }
        if (_run.Depth == 0)
            _run.Finish();
    }

    /// <summary>Discards a partly injected object, so that the next request fails with the same error.</summary>
    void Forget(object target)
    {
        _created.Remove(target);
        foreach (var binding in _order)
        {
            if (!ReferenceEquals(binding.Instance, target))
                continue;
            binding.IsInjected = false;
            if (!binding.IsGiven)
                binding.Instance = null;
        }
    }

    static object Resolve(Binding binding)
    {
        if (binding.Instance is { } known)
        {
            if (!binding.IsInjected)
                InjectOnce(binding, known);
            return known;
        }
        if (binding.IsConstructing)
            throw new InvalidOperationException(
                $"{binding.Type.Name} has a constructor dependency cycle: inject one side as a member"
            );
        var owner = binding.Owner;
        binding.IsConstructing = true;
        try
        {
            binding.Instance = binding.Factory?.Invoke(owner) ?? owner.Construct(binding.Type, []);
        }
        finally
        {
            binding.IsConstructing = false;
        }
        InjectOnce(binding, binding.Instance);
        return binding.Instance;
    }

    /// <summary>Injects an instance once, even if it is bound under several contracts.</summary>
    static void InjectOnce(Binding binding, object instance)
    {
        var owner = binding.Owner;
        var isGivenAgain = binding.IsGiven && owner._created.Contains(instance, ReferenceEqualityComparer.Instance);
        binding.IsInjected = true;
        if (isGivenAgain)
            return;
        owner._created.Add(instance);
        owner.Inject(instance);
    }

    object Construct(Type type, object[] extra)
    {
        var plan = TypePlan.Of(type);
        if (plan.Constructor == null || type.IsAbstract)
            throw new InvalidOperationException($"{type.Name} cannot be constructed");
        var arguments = Arguments(plan.ConstructorDependencies, type, extra);
        if (plan.ConstructorDependencies.Length > 0)
            _run.Finish(); // Constructor arguments must be fully injected.
        return plan.Constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    object?[] Arguments(Dependency[] dependencies, Type consumer, object[] extra)
    {
        if (dependencies.Length == 0)
            return [];
        var arguments = new object?[dependencies.Length];
        for (var i = 0; i < dependencies.Length; i++)
            arguments[i] = ValueFor(dependencies[i], consumer, extra);
        return arguments;
    }

    object? ValueFor(in Dependency dependency, Type consumer, object[] extra)
    {
        foreach (var given in extra)
            if (dependency.Type.IsInstanceOfType(given))
                return given;
        return Find(dependency, consumer);
    }

    void Fill(object target, TypePlan plan, object[] extra)
    {
        if (plan.Base is { HasInjectionPoints: true } parent)
            Fill(target, parent, extra);
        foreach (var member in plan.Members)
            if (ValueFor(member.Dependency, target.GetType(), extra) is { } value)
                member.Set(target, value);
    }

    void CallMethods(object target, TypePlan plan, object[] extra)
    {
        if (plan.Base is { HasInjectionPoints: true } parent)
            CallMethods(target, parent, extra);
        foreach (var method in plan.Methods)
            method.Call(target, Arguments(method.Dependencies, target.GetType(), extra));
    }

    readonly record struct Pending(DependencyContainer Container, object Target, TypePlan Plan, object[] Extra);

    /// <summary>The objects of a container tree that are waiting for their injection methods.</summary>
    sealed class Run
    {
        public int Depth;
        public readonly Queue<Pending> Filled = new();

        /// <summary>Completes all pending objects, even if one of them throws.</summary>
        public void Finish()
        {
            while (Filled.TryDequeue(out var next))
            {
                try
                {
                    next.Container.CallMethods(next.Target, next.Plan, next.Extra);
                    next.Container.Injected?.Invoke(next.Target, next.Plan, next.Container);
                }
                catch
                {
                    Finish();
                    throw;
                }
            }
        }

        public void Forget()
        {
            while (Filled.TryDequeue(out var next))
                next.Container.Forget(next.Target);
        }
    }
}
