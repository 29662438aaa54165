namespace Core.Injection;

/// <summary>Holds a weak reference to the newest scene's container, for objects created outside installers.</summary>
[Obsolete("Inject the Container instead of reaching for static state.", DiagnosticId = "LOOP001")]
public sealed class InjectionContext
{
    WeakReference<DependencyContainer>? _current;

    public static InjectionContext Instance { get; } = new();
    public static bool IsValid => Instance.Container != null;

    /// <summary>The current container, or null once it has been disposed.</summary>
    public DependencyContainer? Container =>
        _current != null && _current.TryGetTarget(out var container) && !container.IsDisposed ? container : null;

    public static void Setup(DependencyContainer container) => Instance._current = new(container);

    /// <summary>Injects the target from the current container, if there is one.</summary>
    public static void Inject(object target) => Instance.Container?.Inject(target);

    /// <inheritdoc cref="Inject"/>
    public static void InjectSceneObject(SceneObject root) => Instance.Container?.InjectTree(root);
}
