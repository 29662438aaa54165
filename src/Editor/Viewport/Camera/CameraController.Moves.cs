namespace Editor.Viewport;

/// <summary>A scripted move of the camera. What is not set stays as it is.</summary>
sealed record CameraAnimation
{
    public Vector2? WorldPosition { get; init; }
    public float? Zoom { get; init; }
    public float Duration { get; init; } = 1;
    public Func<float, float>? Ease { get; init; }

    /// <summary>The distance from the target within which the camera does not move.</summary>
    public float MinimumFocusDistance { get; init; }
}

sealed partial class CameraController
{
    CancellationTokenSource? _scrollMove,
        _zoomMove;
    Vector2 _scrollTarget,
        _autoScrollDepth;
    Vector2Int _autoScrollDirection;
    float _zoomTarget;

    public bool IsAutoScroll { get; private set; }

    bool IsScripted => _scrollMove != null || _zoomMove != null;

    /// <summary>Returns towards which edges a point lies, and how deep it is in their zones.</summary>
    /// <param name="zone">The width of the edge zones, as a fraction of the view.</param>
    /// <param name="viewport">The point, from (0, 0) to (1, 1).</param>
    public static (Vector2Int Direction, Vector2 Depth) GetAutoscrollDirection(Vector2 zone, Vector2 viewport)
    {
        var (x, y) = (Along(zone.X, viewport.X), Along(zone.Y, viewport.Y));
        return (new(x.Direction, y.Direction), new(x.Depth, y.Depth));

        static (int Direction, float Depth) Along(float zone, float at) =>
            at <= zone ? (-1, 1 - at / zone)
            : at >= 1 - zone ? (1, Math.Min(1, (at - 1 + zone) / zone))
            : (0, 1);
    }

    public Task PlayAnimationAsync(CameraAnimation move) =>
        Task.WhenAll(
            move.Zoom is { } zoom ? ZoomAsync(zoom, move.Duration, move.Ease) : Task.CompletedTask,
            move.WorldPosition is { } position
                ? ScrollToAsync(position, move.Duration, move.MinimumFocusDistance, move.Ease, move.Zoom)
                : Task.CompletedTask
        );

    /// <param name="targetZoom">The size for which the target is kept within the limits, if not the present one.</param>
    public async Task ScrollToAsync(
        Vector2 position,
        float duration,
        float minDistance,
        Func<float, float>? ease = null,
        float? targetZoom = null
    )
    {
        CancelScrollAnimations();
        var (from, size) = (Position, Size);
        Size = targetZoom is { } zoom ? ClampSize(zoom, soft: false) : size;
        var to = _scrollTarget = ClampPosition(position, soft: false);
        Size = size;
        if (Vector2.Distance(from, to) <= minDistance)
            return;
        using var move = _scrollMove = new();
        await Play(duration, t => Position = Vector2.Lerp(from, to, t), ease, move.Token);
        if (_scrollMove == move)
            _scrollMove = null;
        dispatcher.Dispatch(new ScrollEvent(ScrollEvent.COMPLETED, to, Vector2.Zero));
    }

    public async Task ZoomAsync(float zoom, float duration, Func<float, float>? ease = null)
    {
        CancelZoomAnimations();
        var from = Size;
        var to = _zoomTarget = ClampSize(zoom, soft: false);
        if (IsNear(from, to))
            return;
        using var move = _zoomMove = new();
        await Play(duration, t => Size = float.Lerp(from, to, Math.Clamp(t, 0, 1)), ease, move.Token);
        if (_zoomMove == move)
            _zoomMove = null;
    }

    public void CancelScrollAnimations()
    {
        _glideX.DeactivateRomSpline();
        _glideY.DeactivateRomSpline();
        Cancel(ref _scrollMove);
    }

    public void CancelZoomAnimations()
    {
        _glideSize.DeactivateRomSpline();
        Cancel(ref _zoomMove);
    }

    /// <param name="noise">How many waves the shake runs through.</param>
    /// <param name="damping">The fraction of the duration over which it rises, and falls again.</param>
    public async Task Shake(float duration, float magnitude, float noise, float damping, CancellationToken ct = default)
    {
        var start = Position;
        var waves = new Vector2(random.NextSingle(), random.NextSingle()) * noise * MathF.Tau;
        for (var elapsed = 0f; elapsed < duration; elapsed += loop.Frame.Delta)
        {
            var ramp = damping * duration;
            var envelope = ramp > 0 ? Math.Clamp((elapsed <= ramp ? elapsed : duration - elapsed) / ramp, 0, 1) : 1;
            var offset = (Vector2.Sin(waves * (1 - elapsed / duration)) + Vector2.One) / 2;
            Position = start + offset * magnitude * envelope;
            await loop.NextFrame(ct);
        }
        Position = start;
    }

    public void BeginAutoScroll(Vector2Int direction, Vector2 depth)
    {
        _autoScrollDirection = direction;
        _autoScrollDepth = depth;
        IsAutoScroll = true;
        CancelScrollAnimations();
        CancelZoomAnimations();
    }

    public void EndAutoScroll() => IsAutoScroll = false;

    Vector2 GetAutoScrollPosition()
    {
        var factor = Vector2.One + new Vector2(ExtraSpeed(_autoScrollDepth.X), ExtraSpeed(_autoScrollDepth.Y));
        var step = new Vector2(_autoScrollDirection.X, _autoScrollDirection.Y) * factor * Settings.AutoscrollSpeed;
        return Vector2.Clamp(
            Position + step * loop.Frame.Delta,
            _safeBounds.Min.AsVector2(),
            _safeBounds.Max.AsVector2()
        );
    }

    float ExtraSpeed(float depth)
    {
        var curve = Settings.AutoscrollProgressiveCurve;
        if (curve.Count == 0)
            return 0;
        var at = Math.Clamp(depth, 0, 1) * (curve.Count - 1);
        return float.Lerp(curve[(int)at], curve[(int)MathF.Ceiling(at)], at % 1);
    }

    async Task Play(float duration, Action<float> apply, Func<float, float>? ease, CancellationToken ct)
    {
        try
        {
            await loop.Play(duration, apply, ease ?? Ease.InOutQuad, ct);
        }
        catch (OperationCanceledException) { }
    }

    static void Cancel(ref CancellationTokenSource? move)
    {
        var running = move;
        move = null;
        running?.Cancel();
    }
}
