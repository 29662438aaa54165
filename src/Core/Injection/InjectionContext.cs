namespace Core.Injection;

/// <summary>The container that injects objects made outside of installers; the newest scene's, held weakly.</summary>
public sealed class InjectionContext
{
    WeakReference<Container>? _current;

    public static InjectionContext Instance { get; } = new();
    public static bool IsValid => Instance.Container != null;

    /// <summary>Nothing once the container is torn down.</summary>
    public Container? Container =>
        _current != null && _current.TryGetTarget(out var container) && !container.IsDisposed ? container : null;

    public static void Setup(Container container) => Instance._current = new(container);

    /// <summary>Does nothing while there is no container.</summary>
    public static void Inject(object target) => Instance.Container?.Inject(target);

    /// <inheritdoc cref="Inject"/>
    public static void InjectSceneObject(SceneObject root) => Instance.Container?.InjectTree(root);
}
