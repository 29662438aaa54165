using System.Numerics;
using Kernel.Animations;
using Kernel.View;

namespace Kernel.Session;

/// <summary>A press on the level.</summary>
/// <param name="Model">The pressed object, or <c>null</c> if the press hit nothing.</param>
/// <param name="Point">The position in level space.</param>
public readonly record struct LevelPress(IGraphModel? Model, Vector3 Point);

/// <summary>Raises the presses and keys meant for the level. Presses on the interface never reach it.</summary>
public sealed class InputSystem(ViewManager views, Loop loop) : IDisposable
{
    public event Action<LevelPress>? OnPointerDownEvent;
    public event Action? OnBackDownEvent;
    public event Action? OnSpaceDownEvent;

    /// <summary>Whether input is ignored, because of this flag or because all input is blocked.</summary>
    public bool InputLocked
    {
        get => field || loop.Input.IsBlocked;
        set;
    }

    public void Dispose() => loop.Input.Pressed -= OnKey;

    [Inject]
    void Listen()
    {
        views.Pressed += OnPressed;
        loop.Input.Pressed += OnKey;
    }

    void OnPressed(IGraphModel? model, Vector3 point)
    {
        if (!InputLocked)
            OnPointerDownEvent?.Invoke(new(model, point));
    }

    void OnKey(Key key)
    {
        if (InputLocked)
            return;
        if (key == Key.Backspace)
            OnBackDownEvent?.Invoke();
        else if (key == Key.Space)
            OnSpaceDownEvent?.Invoke();
    }
}
