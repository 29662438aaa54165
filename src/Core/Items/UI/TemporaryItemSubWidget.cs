using Engine.Graphics;
using Timer = Core.UI.Timer;

namespace Core.Items;

/// <summary>The icon of an item and the time left of its unlimited use.</summary>
public sealed class TemporaryItemSubWidget : Element
{
    const float AppearSeconds = 0.25f,
        DisappearDuration = 0.17f,
        Slide = 24;

    readonly Picture _icon = new() { Place = Place.At(0, 0.5f, 96, 96, -10) };
    readonly Timer _timer = new()
    {
        Style = new(38, true),
        MaxLines = 1,
        Place = Place.Fill(94, 0, 20, 0),
    };
    ItemManager _itemManager = null!;
    Action? _timerCompleted;

    public TemporaryItemSubWidget() => Add([_icon, _timer]);

    public ItemReference? Reference { get; private set; }

    /// <summary>Whether no running period is shown.</summary>
    public bool IsCompleted { get; private set; } = true;
    public bool IsVisible => Alpha > 0;

    /// <param name="onCompleted">Called when the period that is shown ends.</param>
    public void Initialize(ItemManager itemManager, Action onCompleted)
    {
        _itemManager = itemManager;
        _timerCompleted = onCompleted;
        Reset();
    }

    public void Setup(ItemReference reference)
    {
        IsCompleted = false;
        Reference = reference;
        Object.IsActiveSelf = true;
        _icon.ShowPack(new UnlimitedPack(reference), PackDisplay.DefaultSpriteID);
        _timer.OnComplete(Complete).Countdown(() => _itemManager.UnlimitedSecondsOf(reference), CountdownChip.Format);
    }

    public Task SetVisible(bool visible, bool animated)
    {
        var loop = Object.Scene?.Loop;
        if (animated && loop != null)
            return loop.Play(visible ? AppearSeconds : DisappearDuration, Pose, target: this);
        loop?.Tweens.Kill(this);
        Pose(1);
        return Task.CompletedTask;

        // Items slide in from below and out at the top.
        void Pose(float t)
        {
            Alpha = visible ? t : 1 - t;
            Object.Position = new(0, Slide * (visible ? t - 1 : t), 0);
        }
    }

    /// <summary>Stops the countdown and hides the item.</summary>
    public void Reset()
    {
        IsCompleted = true;
        _timer.OnComplete(null).Reset();
        Object.IsActiveSelf = false;
    }

    void Complete()
    {
        Reset();
        _timerCompleted?.Invoke();
    }
}
