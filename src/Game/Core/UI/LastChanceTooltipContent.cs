using System.Numerics;
using Engine.Graphics;
using Kernel.Session;

namespace Game.Core.UI;

/// <summary>Explains how to rescue the level and shows a countdown, which restarts after every pause.</summary>
public sealed class LastChanceTooltipContent : UIModule<LastChanceTooltipContentInjection>
{
    [Inject]
    readonly GamePlayStopWatch _stopWatch = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;
    readonly Label _text = new() { Style = TextStyle.Of(TextKind.Body) with { IsBold = true } };
    readonly NumberLabel _timer = new(TextKind.Title) { FixedSize = new(96, 88) };
    readonly Row _row = new();
    float _left;
    bool _isCounting;

    /// <summary>Stops and hides the countdown. The tooltip stays open.</summary>
    public void DeactivateTimer()
    {
        _isCounting = false;
        _timer.Object.IsActiveSelf = false;
    }

    protected override Element Build()
    {
        _row.Add([_text, _timer]);
        return _row;
    }

    protected override Vector2 MeasureContent(float width)
    {
        var size = base.MeasureContent(width);
        // A row measures its words as if they had all of its width. Here they wrap beside the countdown.
        return size.X <= width ? size : base.MeasureContent(width - _timer.Measure(width).X - _row.Gap);
    }

    protected override Task OnInitialize(CancellationToken ct)
    {
        _text.Show(Injection.Text);
        _timer.Object.IsActiveSelf = true;
        _isCounting = true;
        ShowTime(Injection.LifeTime);
        Object.FindInParents<Canvas>()?.Object.Find<GameplayCameraAdaptive>()?.Avoid(this);
        return Task.CompletedTask;
    }

    protected override void Update(float dt)
    {
        if (!_isCounting)
            return;
        if (Injection.AbortTimer.IsDone)
        {
            DeactivateTimer();
            return;
        }
        ShowTime(_stopWatch.Paused ? Injection.LifeTime : _left - dt);
        if (_left > 0)
            return;
        _isCounting = false;
        Injection.Owner.Parameters.TimeoutCompletionSource.TrySet();
        _tooltips.Hide(Injection.Owner);
        Injection.CompletionSource.TrySetResult(true);
    }

    void ShowTime(float left)
    {
        _left = left;
        _timer.Value = (long)Math.Max(0, left);
    }
}

/// <param name="owner">The tooltip that it is added to.</param>
/// <param name="lifeTime">In seconds.</param>
public sealed class LastChanceTooltipContentInjection(
    TooltipModel owner,
    LocalizationText text,
    float lifeTime,
    string key = nameof(LastChanceTooltipContent),
    string instanceID = "content",
    int order = int.MaxValue
) : UIModuleInjection(key, Tooltip.Root, instanceID, order)
{
    /// <summary>Completes with true when time runs out. Code that closes the tooltip earlier sets false.</summary>
    public TaskCompletionSource<bool> CompletionSource { get; } = new();

    /// <summary>Stops the countdown and leaves the tooltip open.</summary>
    public Completion AbortTimer { get; } = new();

    public TooltipModel Owner => owner;
    public LocalizationText Text => text;
    public float LifeTime => lifeTime;

    public void StopTimer() => AbortTimer.TrySet();
}
