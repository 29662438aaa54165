namespace Editor.Viewport;

/// <summary>Pans and zooms a camera within limits, with inertia and a rubber band at the edges.</summary>
sealed partial class CameraController(
    CameraControllerSettings settings,
    [Inject(Id = Camera.Gameplay)] Camera camera,
    EventDispatcher dispatcher,
    Loop loop,
    Random random
) : ITick, IDisposable
{
    readonly CatmullRomSplineFloat _glideX = new(),
        _glideY = new(),
        _glideSize = new();

    /// <summary>The positions of the last frames, oldest first.</summary>
    readonly Vector2[] _lastPos = new Vector2[4];

    Vector2 _minPosition,
        _maxPosition,
        _initialA,
        _initialB,
        _initialMiddle,
        _initialPosition;
    Bounds _safeBounds;
    float _initialSize;
    double _positionGlideStart,
        _sizeGlideStart;
    long _dragFrame = -1;
    bool _isDragLocked,
        _isZoomLocked,
        _isInitialized;

    public CameraControllerSettings Settings { get; set; } = settings;
    public bool DragEnabled { get; private set; }
    public bool ZoomEnabled { get; private set; }
    public bool Locked => _isDragLocked || _isZoomLocked;

    /// <summary>Where the camera will come to rest.</summary>
    public Vector2 TargetWorldPosition =>
        _scrollMove != null ? _scrollTarget
        : IsAutoScroll ? GetAutoScrollPosition()
        : IsInGesture ? Position
        : new(EndOf(_glideX, Position.X), EndOf(_glideY, Position.Y));

    public float TargetZoom =>
        _zoomMove != null ? _zoomTarget
        : IsInGesture ? Size
        : EndOf(_glideSize, Size);

    bool IsInGesture => DragEnabled || ZoomEnabled;
    double Now => loop.Frame.Time;

    Vector2 Position
    {
        get => camera.Object.Position.AsVector2();
        set => camera.Object.Position = new(value, camera.Object.Position.Z);
    }

    float Size
    {
        get => camera.HalfHeight;
        set => camera.HalfHeight = value;
    }

    /// <summary>Compresses what exceeds the soft limits, so that a value never reaches the hard ones.</summary>
    public static float SoftClamp(float x, float minSoft, float minHard, float maxSoft, float maxHard)
    {
        x = IsNear(minSoft, minHard) ? Math.Max(x, minSoft) : SoftClamp(x, minSoft, minHard);
        return IsNear(maxSoft, maxHard) ? Math.Min(x, maxSoft) : SoftClamp(x, maxSoft, maxHard);
    }

    public static float SoftClamp(float x, float soft, float hard)
    {
        var excess = (x - soft) / (hard - soft);
        return excess > 0 && float.IsFinite(excess) ? soft + (hard - soft) * excess / (excess + 1) : x;
    }

    public void Initialize(Vector2 minPosition, Vector2 maxPosition, Vector2 origin, Bounds safeBounds, float size)
    {
        _minPosition = minPosition;
        _maxPosition = maxPosition;
        _safeBounds = safeBounds;
        Position = origin;
        Size = size;
        Array.Fill(_lastPos, origin);
        _isInitialized = true;
    }

    public void Dispose()
    {
        _isInitialized = false;
        CancelScrollAnimations();
        CancelZoomAnimations();
    }

    public void Tick(float dt)
    {
        if (!_isInitialized || IsScripted)
            return;
        if (IsAutoScroll && !_isDragLocked)
            Position = GetAutoScrollPosition();
        else if (!IsAutoScroll && !IsInGesture)
        {
            var before = Position;
            Position = new(
                Advance(_glideX, _positionGlideStart, before.X),
                Advance(_glideY, _positionGlideStart, before.Y)
            );
            if (Position != before)
                Announce(before);
            Size = Advance(_glideSize, _sizeGlideStart, Size);
        }
        if (_dragFrame != loop.Frame.Number)
            Remember();
    }

    public void BeginDrag(Vector2 screenPos)
    {
        StopAll();
        if (_isDragLocked || IsScripted)
            return;
        DragEnabled = true;
        _initialA = GetWorldPosition(screenPos);
        _initialPosition = Position;
    }

    public void UpdateDrag(Vector2 screenPos)
    {
        DragEnabled &= !_isDragLocked && !IsScripted;
        if (!DragEnabled)
            return;
        RestartGesture();
        Position = ClampPosition(_initialPosition + _initialA - GetWorldPosition(screenPos));
        Announce(_lastPos[^1]);
    }

    public void EndDrag()
    {
        if (!DragEnabled || !Settings.SplineScroll)
            return;
        DragEnabled = false;
        Release();
    }

    public void BeginZoom(Vector2 aScreen, Vector2 bScreen)
    {
        StopAll();
        if (_isZoomLocked || aScreen == bScreen || IsScripted)
            return;
        ZoomEnabled = true;
        _initialSize = Size;
        _initialA = GetWorldPosition(aScreen);
        _initialB = GetWorldPosition(bScreen);
        _initialMiddle = (aScreen + bScreen) / 2;
        _initialPosition = Position;
    }

    public void UpdateZoom(Vector2 aScreen, Vector2 bScreen)
    {
        ZoomEnabled &= !_isZoomLocked && !IsScripted;
        if (!ZoomEnabled || aScreen == bScreen)
            return;
        RestartGesture();
        Size = _initialSize;
        var (a, b) = (GetWorldPosition(aScreen), GetWorldPosition(bScreen));
        Size = ClampSize(_initialSize * Vector2.Distance(_initialA, _initialB) / Vector2.Distance(a, b));
        var grabbed = (_initialA + _initialB) / 2;
        Position = ClampPosition(
            _initialPosition - ((a + b) / 2 - grabbed) + (grabbed - GetWorldPosition(_initialMiddle))
        );
        Announce(_lastPos[^1]);
    }

    public void EndZoom()
    {
        if (!ZoomEnabled)
            return;
        ZoomEnabled = false;
        Release();
    }

    public void SetZoom(float deltaSize) => Size = ClampSize(Size + deltaSize);

    /// <summary>Zooms smoothly, keeping the point under the pointer in place.</summary>
    public void SetZoom(float deltaSize, Vector2 pointer)
    {
        if (_glideSize.IsActive || _isZoomLocked || float.IsNaN(Size + deltaSize))
            return;
        StopAll();
        Remember();
        var (from, to) = (Size, ClampSize(Size + deltaSize));
        var keys = _glideSize.Points;
        keys.AddRange([new(from, 0), new((from + to) / 2, 0.17f), new(to, 0.5f)]);
        if (!IsNear(to, ClampSize(to, soft: false)))
            keys.Add(new(ClampSize(to, soft: false), 0.75f));
        var anchor = GetWorldPosition(pointer);
        foreach (var (i, key) in keys.Index())
        {
            Size = key.Value;
            var at = ClampPosition(Position + anchor - GetWorldPosition(pointer), soft: i < keys.Count - 1);
            _glideX.Points.Add(new(at.X, key.Time));
            _glideY.Points.Add(new(at.Y, key.Time));
        }
        Size = from;
        _positionGlideStart = _sizeGlideStart = Now;
        _glideSize.ActivateRomSpline();
        _glideX.ActivateRomSpline();
        _glideY.ActivateRomSpline();
    }

    public void SetPosition(Vector2 position)
    {
        Position = position;
        Remember();
    }

    public void Reset() => DragEnabled = ZoomEnabled = false;

    public void LockScroll()
    {
        if (_isDragLocked)
            return;
        _isDragLocked = true;
        DragEnabled = false;
        StopGlides();
    }

    public void LockZoom()
    {
        if (_isZoomLocked)
            return;
        _isZoomLocked = true;
        ZoomEnabled = false;
        StopGlides();
    }

    public void UnlockScroll() => _isDragLocked = false;

    public void UnlockZoom() => _isZoomLocked = false;

    /// <param name="soft">Whether the position may enter the padding. If not, the minimum wins in a range that is empty.</param>
    public Vector2 ClampPosition(Vector2 position, bool soft = true)
    {
        var half = new Vector2(camera.Aspect * Size, Size);
        var (min, max) = (_minPosition + half, _maxPosition - half);
        var (low, high) = (Settings.ScrollMinPadding, Settings.ScrollMaxPadding);
        return new(
            Clamp(position.X, min.X, low.X, max.X, high.X, soft),
            Clamp(position.Y, min.Y, low.Y, max.Y, high.Y, soft)
        );
    }

    public float ClampSize(float size, bool soft = true) =>
        Clamp(
            size,
            Settings.ZoomMinOrthographicSize,
            Settings.ZoomMinPadding,
            Settings.ZoomMaxOrthographicSize,
            Settings.ZoomMaxPadding,
            soft
        );

    public bool IsPositionOutsideBorder(Vector2 position) => position != ClampPosition(position, soft: false);

    public bool IsInCamera(Vector3 position) => camera.ToViewport(position) is { X: >= 0 and < 1, Y: >= 0 and < 1 };

    public bool IsInCamera(Bounds bounds) =>
        camera.ToViewport(bounds.Min) is { X: <= 1, Y: <= 1 } && camera.ToViewport(bounds.Max) is { X: >= 0, Y: >= 0 };

    public float GetCameraDiagonalLength() =>
        Vector3.Distance(camera.ToWorld(Vector2.Zero), camera.ToWorld(Vector2.One));

    public Vector2 GetScreenPosition(Vector3 world) => camera.WorldToScreenPoint(world);

    public Vector2 GetWorldPosition(Vector2 screen) => camera.ScreenToWorldPoint(screen).AsVector2();

    public Vector2 GetViewportPosition(Vector2 screen) => camera.ToViewport(camera.ScreenToWorldPoint(screen));

    public Vector2 GetViewportPosition(Vector3 world) => camera.ToViewport(world);

    void RestartGesture()
    {
        Remember();
        _dragFrame = loop.Frame.Number;
        Position = _initialPosition;
    }

    void Release()
    {
        if (loop.Frame.Delta <= 0)
            return;
        var at = Position;
        var last = at - (at - _lastPos[0]) / _lastPos.Length;
        if (
            Vector2.Distance(GetScreenPosition(new(at, 0)), GetScreenPosition(new(last, 0)))
            < Settings.PixelDragThreshold
        )
            last = at;
        _positionGlideStart = _sizeGlideStart = Now;
        var rate = Settings.ScrollDecelerationRate;
        BuildInertiaSpline(_glideX, at.X, last.X, rate, (x, soft) => ClampPosition(at with { X = x }, soft).X);
        BuildInertiaSpline(_glideY, at.Y, last.Y, rate, (y, soft) => ClampPosition(at with { Y = y }, soft).Y);
        BuildInertiaSpline(_glideSize, Size, Size, Settings.ZoomDecelerationRate, ClampSize);
    }

    /// <summary>Lets a value slow down evenly, and then ease back out of the padding within a second.</summary>
    void BuildInertiaSpline(
        CatmullRomSplineFloat glide,
        float value,
        float last,
        float rate,
        Func<float, bool, float> clamp
    )
    {
        glide.DeactivateRomSpline();
        var keys = glide.Points;
        var speed = (value - last) / loop.Frame.Delta;
        var free = rate > 0 ? speed / rate / 2 : 0;
        var travel = IsNear(value, value + free) ? 0 : free * Math.Min((clamp(value + free, true) - value) / free, 1);
        if (travel * speed > 0)
        {
            var seconds = 2 * travel / speed;
            keys.AddRange([
                new(last, -loop.Frame.Delta),
                new(value, 0),
                new(value + travel * 0.75f, seconds / 2),
                new(value + travel, seconds),
            ]);
        }
        else
            keys.Add(new(value, 0));
        var (end, time) = keys[^1];
        if (!IsNear(end, clamp(end, false)))
            keys.Add(new(clamp(end, false), time + 1));
        if (keys.Count > 1)
            glide.ActivateRomSpline();
        else
            glide.DeactivateRomSpline();
    }

    float Advance(CatmullRomSplineFloat glide, double start, float current)
    {
        if (!glide.IsActive)
            return current;
        var time = (float)(Now - start);
        var value = glide.Get(time);
        if (time > glide.Duration)
            glide.DeactivateRomSpline();
        return value;
    }

    void Remember()
    {
        Array.Copy(_lastPos, 1, _lastPos, 0, _lastPos.Length - 1);
        _lastPos[^1] = Position;
    }

    void Announce(Vector2 before) =>
        dispatcher.Dispatch(new ScrollEvent(ScrollEvent.PERFORMED, Position, Position - before));

    void StopAll()
    {
        Reset();
        StopGlides();
    }

    void StopGlides()
    {
        _glideX.DeactivateRomSpline();
        _glideY.DeactivateRomSpline();
        _glideSize.DeactivateRomSpline();
    }

    static float EndOf(CatmullRomSplineFloat glide, float current) => glide.IsActive ? glide.Points[^1].Value : current;

    static float Clamp(float x, float min, float minPadding, float max, float maxPadding, bool soft) =>
        soft
            ? SoftClamp(x, min + minPadding, min, max - maxPadding, max)
            : Math.Max(min + minPadding, Math.Min(x, max - maxPadding));

    static bool IsNear(float a, float b) =>
        MathF.Abs(b - a) < Math.Max(0.000001f * Math.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
