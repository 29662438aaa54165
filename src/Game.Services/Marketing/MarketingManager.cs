using System.Globalization;
using Engine.Graphics;

namespace Game.Services.Marketing;

/// <summary>Debug controls for recording footage: hide the interface, use a plain background, zoom smoothly.</summary>
sealed class MarketingManager(IUIManager ui, Canvas canvas) : ICheatProvider
{
    const float MinZoomInScale = 0.05f;
    static readonly Color Black = new(0, 0, 0, 255);

    readonly List<Backdrop> _disabledObjects = [];
    PlainBackground? _background;
    MarketingZoomSliderView? _zoomSliderView;
    string _lastHexColor = "#000000";
    float _zoomInScale = MarketingZoomSliderView.DefaultZoomInScale;
    float _zoomOutScale = MarketingZoomSliderView.DefaultZoomOutScale;

    public int Priority => 0;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Marketing",
                0,
                Button("Hide UI and Black Back", HideAll),
                Button("Hide UI", () => ToggleUI(show: false)),
                Button("Show UI", () => ToggleUI(show: true)),
                Button("Toggle Zoom Slider", ToggleZoomSlider),
                new CheatItem.Text("Zoom"),
                ScaleInput("Max Zoom In", () => _zoomInScale, SetZoomInScale),
                ScaleInput("Max Zoom Out", () => _zoomOutScale, SetZoomOutScale),
                new CheatItem.Text("Background"),
                new CheatItem.GroupH(
                    Button("Black", () => SetBackgroundColor(Black)),
                    Button("Normal", RestoreBackground)
                ),
                new CheatItem.Input(_lastHexColor, OnColorTyped)
            ),
        ];

    static CheatItem.Button Button(string label, Action action) => CheatItem.Button.Do(label, action, CheatAction.Hide);

    void SetZoomInScale(float scale) => _zoomInScale = Math.Clamp(scale, MinZoomInScale, _zoomOutScale);

    void SetZoomOutScale(float scale) => _zoomOutScale = Math.Max(scale, _zoomInScale);

    void HideAll()
    {
        SetBackgroundColor(Black);
        ToggleUI(show: false);
    }

    /// <summary>Fades the window and overlay layers. The admin panel is on neither, so it stays usable.</summary>
    void ToggleUI(bool show)
    {
        ui.GetCanvasTransform(UILayer.UI)?.Alpha = show ? 1 : 0;
        ui.GetCanvasTransform(UILayer.Overlay)?.Alpha = show ? 1 : 0;
    }

    void SetBackgroundColor(Color color)
    {
        canvas.Object.Collect(_disabledObjects);
        _disabledObjects.RemoveAll(backdrop => backdrop.IsDestroyed);
        foreach (var backdrop in _disabledObjects)
            backdrop.Object.IsActiveSelf = false;
        if (_background is not { IsDestroyed: false })
        {
            _background = new();
            _background.Object.MoveTo(_disabledObjects.FirstOrDefault()?.Object.Parent ?? canvas.Object, 0);
        }
        _background.Color = color;
    }

    void RestoreBackground()
    {
        foreach (var backdrop in _disabledObjects.Where(backdrop => !backdrop.IsDestroyed))
            backdrop.Object.IsActiveSelf = true;
        _disabledObjects.Clear();
        _background?.Object.Destroy();
    }

    (CheatAction, string) OnColorTyped(string text)
    {
        if (Color.TryParse(text.Trim().TrimStart('#'), out var color))
        {
            _lastHexColor = text;
            SetBackgroundColor(color);
        }
        return (CheatAction.None, text);
    }

    CheatItem ScaleInput(string title, Func<float> get, Action<float> set)
    {
        return new CheatItem.Input(Format(), text =>
        {
            if (float.TryParse(text, CultureInfo.InvariantCulture, out var scale) && scale > 0 && float.IsFinite(scale))
                set(scale);
            _zoomSliderView?.SetRange(_zoomInScale, _zoomOutScale);
            return (CheatAction.None, Format());
        }).SetTitle(title);

        string Format() => get().ToString("0.###", CultureInfo.InvariantCulture);
    }

    void ToggleZoomSlider()
    {
        if (_zoomSliderView is not { IsDestroyed: false })
        {
            var levels = new List<LevelView>();
            canvas.Object.Collect(levels);
            if (levels is not [var level, ..] || ui.GetCanvasTransform(UILayer.Overlay) is not { } overlay)
                return;
            _zoomSliderView = new(level.Camera);
            overlay.Add(_zoomSliderView);
        }
        _zoomSliderView.SetRange(_zoomInScale, _zoomOutScale);
        _zoomSliderView.Toggle();
    }

    sealed class PlainBackground : Element, IDrawn
    {
        public Color Color { get; set; }

        public void Draw(Painter painter) => painter.Fill(System.Numerics.Vector2.Zero, Size, Color);
    }
}
