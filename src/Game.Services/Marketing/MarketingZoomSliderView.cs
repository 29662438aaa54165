using Engine.Graphics;

namespace Game.Services.Marketing;

/// <summary>A slider that zooms a camera smoothly: out to the left of its middle, in to the right.</summary>
sealed class MarketingZoomSliderView : Card
{
    public const float DefaultZoomInScale = 0.35f;
    public const float DefaultZoomOutScale = 1.8f;

    const float SmoothTime = 0.1f;
    const float MinSize = 0.01f;

    readonly Camera _camera;
    readonly Slider _slider = new() { Grow = 1 };
    float _zoomInScale = DefaultZoomInScale;
    float _zoomOutScale = DefaultZoomOutScale;
    float _baseSize;
    float _size;
    float _velocity;

    public MarketingZoomSliderView(Camera camera)
    {
        _camera = camera;
        Object.Name = "MarketingZoomSlider";
        Object.IsActiveSelf = false;
        Place = Place.At(0.5f, 0, 960, 0, 0, 350);
        Add(new Label(TextKey.Literal("-"), TextKind.Heading));
        Add(_slider);
        Add(new Label(TextKey.Literal("+"), TextKind.Heading));
    }

    /// <summary>Sets the factors of the camera's size at the right and the left end.</summary>
    public void SetRange(float zoomInScale, float zoomOutScale)
    {
        _zoomInScale = zoomInScale;
        _zoomOutScale = zoomOutScale;
    }

    /// <summary>Shows the slider in its middle, or hides it and restores the camera.</summary>
    public void Toggle()
    {
        Object.IsActiveSelf = !Object.IsActiveSelf;
        if (!Object.IsActiveSelf)
        {
            _camera.HalfHeight = _baseSize;
            return;
        }
        _size = _baseSize = _camera.HalfHeight;
        _velocity = 0;
        _slider.Value = 0.5f;
    }

    protected override void LateUpdate(float dt)
    {
        var value = _slider.Value * 2 - 1;
        var factor = float.Lerp(1, value >= 0 ? _zoomInScale : _zoomOutScale, Math.Abs(value));
        var target = Math.Max(MinSize, _baseSize * factor);

        // One exact step of a critically damped spring.
        const float omega = 2 / SmoothTime;
        var distance = _size - target;
        var drift = (_velocity + omega * distance) * dt;
        var decay = MathF.Exp(-omega * dt);
        _velocity = (_velocity - omega * drift) * decay;
        _size = target + (distance + drift) * decay;
        _camera.HalfHeight = _size;
    }
}
