using System.Numerics;
using Engine.Graphics;
using Kernel.Level;
using Kernel.View;

namespace Game.Core.UI;

/// <summary>The area that the HUD leaves free. Fits the level's camera so that the whole level fills it.</summary>
public sealed class GameplayCameraAdaptive : Element, ISeamlessTransitionHandler
{
    const float StorageSeconds = 0.35f;

    /// <summary>The space around the field for outlines and tags, in level units.</summary>
    const float Margin = 0.08f;

    [Inject]
    readonly ViewManager _views = null!;

    [Inject(Optional = true)]
    readonly ISeamlessTransitionRegistry? _transitions = null;

    /// <summary>How much of the storage row is in view, from 0 to 1. It takes space only while it is in use.</summary>
    float _storageShown;

    float StorageTarget => _views?.Level.StorageContainerModel?.HasActiveStorage == true ? 1 : 0;

    /// <param name="from">The lower left corner of the free area, as a fraction of the view.</param>
    /// <param name="to">The upper right corner.</param>
    public static void Fit(Camera camera, Vector2 center, Vector2 size, Vector2 from, Vector2 to)
    {
        var (free, aspect) = (to - from, camera.Aspect);
        camera.HalfHeight = Math.Max(size.Y / free.Y, size.X / free.X / aspect) / 2;
        var aside = (from + to) / 2 - new Vector2(0.5f);
        camera.Object.Position = new(center - aside * 2 * camera.HalfHeight * new Vector2(aspect, 1), 0);
    }

    public void RefreshImmediately()
    {
        _storageShown = StorageTarget;
        FitToViewport();
    }

    public Task OnSeamlessTransitionStart(GameParams nextLevelParams)
    {
        RefreshImmediately();
        return Task.CompletedTask;
    }

    public Task OnSeamlessTransitionEnd(GameParams nextLevelParams) => Task.CompletedTask;

    protected override void ArrangeChildren(bool mirror) => FitToViewport();

    protected override void LateUpdate(float dt)
    {
        if (_storageShown == StorageTarget)
            return;
        _storageShown = Math.Clamp(_storageShown + (StorageTarget > 0 ? dt : -dt) / StorageSeconds, 0, 1);
        FitToViewport();
    }

    protected override void Destroyed() => _transitions?.Unregister(this);

    void FitToViewport()
    {
        if (_views?.Scene is not { } scene || Size.X <= 0 || Size.Y <= 0)
            return;
        var toView = ToView;
        var viewSize = Object.FindInParents<Canvas>()!.ViewSize;
        var bounds = GetVisibleBounds(_views.Level);
        Fit(
            scene.Camera,
            new(bounds.Center.X, bounds.Center.Y),
            new(bounds.Size.X, bounds.Size.Y),
            Vector2.Transform(Vector2.Zero, toView) / viewSize,
            Vector2.Transform(Size, toView) / viewSize
        );
    }

    Bounds GetVisibleBounds(LevelModel level)
    {
        var all = level.Bounds;
        var field = all with { Min = all.Min with { Y = level.StoragePosition.Y + LevelModel.SEGMENT_SIZE } };
        if (level.ConveyorUnloaderModel is { } unloader)
            field = field.Encapsulate(ConveyorUnloaderView.BoundsOf(unloader));
        var min = Vector3.Lerp(field.Min, Vector3.Min(field.Min, all.Min), Ease.InOutQuad(_storageShown));
        return new(min - new Vector3(Margin), field.Max + new Vector3(Margin));
    }

    [Inject]
    void Join() => _transitions?.Register(this);
}
