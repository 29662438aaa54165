using Game.Tutorials.UI;

namespace Game.Core.UI;

/// <param name="worldPosition">The point of the board that the notice marks.</param>
/// <param name="flipped">Whether the notice stands to the right of the point instead of to its left.</param>
public sealed class LockedNoticeModel(Vector3 worldPosition, bool flipped) : AdvisorModel
{
    public Vector3 WorldPosition => worldPosition;
    public bool Flipped => flipped;
}

/// <summary>A padlock beside a point of the board. It leaves by itself.</summary>
public sealed class LockedNotice : UIComponent<LockedNoticeModel>
{
    const float Seconds = 1.5f;
    const float Side = 110;

    [Inject]
    readonly ViewManager _views = null!;

    readonly Picture _padlock = new(IconArt.Lock) { Place = Place.Center(Side, Side) };

    public Vector3 WorldToUIPos(Vector3 position) => new(_views.WorldToUIPos(position), 0);

    public async Task AutoHide(CancellationToken ct)
    {
        await Object.Scene!.Loop.Delay(Seconds, ct);
        Hide().Forget();
    }

    protected override Element Build()
    {
        IgnoresPointer = true;
        Sorting = UISortingLayer.HUDForeground;
        return new() { _padlock };
    }

    protected override Task ShowCompletion(CancellationToken ct)
    {
        AutoHide(Model.CancellationToken).Forget();
        return Task.CompletedTask;
    }

    protected override void LateUpdate(float dt)
    {
        if (Model != null)
            _padlock.Object.SetWorldPosition(
                WorldToUIPos(Model.WorldPosition) + Vector3.UnitX * Side * (Model.Flipped ? 0.6f : -0.6f)
            );
    }
}
