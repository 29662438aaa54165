using System.Numerics;
using Engine.Graphics;
using Kernel.View;

namespace Game.Core.UI;

/// <summary>The area that the HUD leaves free. Fits the level's camera so that the whole level fills it.</summary>
public sealed class GameplayCameraAdaptive : Element, ISeamlessTransitionHandler
{
    [Inject]
    readonly ViewManager _views = null!;

    [Inject(Optional = true)]
    readonly ISeamlessTransitionRegistry? _transitions = null;

    /// <param name="from">The lower left corner of the free area, as a fraction of the view.</param>
    /// <param name="to">The upper right corner.</param>
    public static void Fit(Camera camera, Vector2 center, Vector2 size, Vector2 from, Vector2 to)
    {
        var (free, aspect) = (to - from, camera.Aspect);
        camera.HalfHeight = Math.Max(size.Y / free.Y, size.X / free.X / aspect) / 2;
        var aside = (from + to) / 2 - new Vector2(0.5f);
        camera.Object.Position = new(center - aside * 2 * camera.HalfHeight * new Vector2(aspect, 1), 0);
    }

    public Task OnSeamlessTransitionStart(GameParams nextLevelParams)
    {
        FitToViewport();
        return Task.CompletedTask;
    }

    public Task OnSeamlessTransitionEnd(GameParams nextLevelParams) => Task.CompletedTask;

    protected override void ArrangeChildren(bool mirror) => FitToViewport();

    protected override void Destroyed() => _transitions?.Unregister(this);

    void FitToViewport()
    {
        if (_views?.Scene is not { } scene || Size.X <= 0 || Size.Y <= 0)
            return;
        var toView = ToView;
        var viewSize = Object.FindInParents<Canvas>()!.ViewSize;
        var bounds = _views.Level.Bounds;
        Fit(
            scene.Camera,
            new(bounds.Center.X, bounds.Center.Y),
            new(bounds.Size.X, bounds.Size.Y),
            Vector2.Transform(Vector2.Zero, toView) / viewSize,
            Vector2.Transform(Size, toView) / viewSize
        );
    }

    [Inject]
    void Join() => _transitions?.Register(this);
}
