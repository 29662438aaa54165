using System.Globalization;
using System.Numerics;

namespace Engine.Graphics;

/// <summary>The whole view: everything of the interface hangs below it. It always has the design's size, whatever the window has.</summary>
public sealed class Canvas : Element, IGround
{
    public static readonly Vector2 Design = new(1080, 1920);

    static readonly Sprite Ring = new(KitArt.FocusRing);

    readonly List<Element> _layers = [];
    int _laidOut = -1;

    public Theme Theme { get; set; } = Theme.Light;

    /// <summary>A tag as "en" or "pt-BR". Decides fonts and the reading side.</summary>
    public string Language
    {
        get;
        set
        {
            field = value;
            RefreshTexts();
        }
    } = "en";

    /// <summary>Turns a key and its arguments into words.</summary>
    public Func<string, object[], string> Translate
    {
        get;
        set
        {
            field = value;
            RefreshTexts();
        }
    } = static (key, arguments) => arguments.Length == 0 ? key : string.Format(key, arguments);

    /// <summary>How numbers are written in the player's language.</summary>
    public NumberFormatInfo Numbers { get; set; } = NumberFormatInfo.InvariantInfo;

    public bool IsRightToLeft => Fonts.IsRightToLeft(Language);

    /// <summary>What the keyboard works on; marked by a ring only while the keyboard is in use.</summary>
    public Element? Focused { get; private set; }

    /// <summary>Somebody used a button or a switch: the moment for a click's sound.</summary>
    public event Action<Element>? Pressed;

    /// <summary>The system's clipboard, for text fields.</summary>
    internal IPlatform? Platform { get; set; }

    internal bool ShowsFocus { get; set; }

    /// <summary>Moves on when all words must be asked for again.</summary>
    internal int TextVersion { get; private set; }

    public Ink InkOn(Theme theme, bool isQuiet) => theme.InkOnSky(isQuiet);

    /// <summary>For tables that were filled or changed after the first texts were shown.</summary>
    public void RefreshTexts()
    {
        TextVersion++;
        if (HasObject)
            Object.Relayout();
    }

    public void Focus(Element? element)
    {
        if (Focused == element)
            return;
        (Focused as IKeyTarget)?.OnFocus(false);
        Focused = element;
        (Focused as IKeyTarget)?.OnFocus(true);
    }

    /// <summary>The topmost element under a point of the view that takes the pointer.</summary>
    public Element? PickAt(Vector2 point)
    {
        for (var i = _layers.Count - 1; i >= 0; i--)
        {
            var layer = _layers[i];
            if (!layer.IsActive || IsPassed(layer))
                continue;
            var parent = layer.Object.Parent!.Get<Element>()!;
            if (
                Matrix3x2.Invert(parent.ToView, out var inside)
                && layer.Pick(Vector2.Transform(point, inside)) is { } hit
            )
                return hit;
        }
        return Pick(point);
    }

    /// <summary>Nothing covers its middle.</summary>
    internal bool IsReachable(Element element) =>
        PickAt(Vector2.Transform(element.Size / 2, element.ToView)) == element;

    internal void ReportPress(Element element) => Pressed?.Invoke(element);

    /// <summary>Lays everything out again if a size or place has changed. Each frame does; call it to know sizes before.</summary>
    public void Refresh()
    {
        if (Object.Scene is not { } scene || _laidOut == scene.LayoutVersion)
            return;
        _laidOut = scene.LayoutVersion;
        Arrange(Vector2.Zero, Design, IsRightToLeft);

        _layers.Clear();
        CollectLayers(Object);
        for (var i = 1; i < _layers.Count; i++)
        for (var at = i; at > 0 && _layers[at - 1].Sorting > _layers[at].Sorting; at--)
            (_layers[at - 1], _layers[at]) = (_layers[at], _layers[at - 1]);
    }

    internal void Draw(Painter painter)
    {
        Refresh();
        Draw(this, painter, Matrix3x2.Identity);
        foreach (var layer in _layers)
        {
            if (!layer.IsActive)
                continue;
            painter.Alpha = 1;
            for (var above = layer.Object.Parent; above?.Get<Element>() is { } parent; above = above.Parent)
                painter.Alpha *= parent.Alpha;
            Draw(layer, painter, layer.Object.Parent!.Get<Element>()!.ToView);
        }
        painter.Alpha = 1;
        if (ShowsFocus && Focused is { IsActive: true } focused && IsReachable(focused))
        {
            painter.At = ToDrawing(focused, focused.ToView);
            painter.Nine(Ring, focused.Size);
        }
    }

    static void Draw(Element element, Painter painter, in Matrix3x2 parent)
    {
        if (!element.Object.IsActiveSelf || element.Alpha <= 0)
            return;
        var alpha = painter.Alpha;
        painter.Alpha *= element.Alpha;
        var toView = element.ToParent * parent;
        painter.At = ToDrawing(element, toView);
        if (painter.Sees(element.Size, 80))
            DrawParts(element, painter);

        var children = element.Object.Children;
        var clip = children.Count > 0 ? element.Clip : null;
        if (clip is { } around)
            painter.Clip(-around, element.Size + 2 * around);
        for (var i = 0; i < children.Count; i++)
            if (children[i].Get<Element>() is { Sorting: null } child)
                Draw(child, painter, toView);
        if (clip != null)
            painter.Unclip();
        painter.Alpha = alpha;
    }

    static void DrawParts(Element element, Painter painter)
    {
        var at = painter.At;
        var components = element.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IDrawn part)
                continue;
            try
            {
                part.Draw(painter);
            }
            catch (Exception why)
            {
                Log.Error($"[Canvas] '{element.Object.Name}' cannot be drawn, and is switched off: {why.Message}", why);
                element.Object.IsActiveSelf = false;
            }
            painter.At = at;
        }
    }

    /// <summary>Layout has y upwards, drawing downwards: turned round here and nowhere else.</summary>
    static Matrix3x2 ToDrawing(Element element, in Matrix3x2 toView) =>
        new Matrix3x2(1, 0, 0, -1, 0, element.Size.Y) * toView * new Matrix3x2(1, 0, 0, -1, 0, Design.Y);

    static bool IsPassed(Element layer)
    {
        for (var above = layer.Object.Parent; above?.Get<Element>() is { } parent; above = above.Parent)
            if (parent.IsPassedByPointer)
                return true;
        return false;
    }

    void CollectLayers(SceneObject from)
    {
        foreach (var child in from.Children)
        {
            if (!child.IsActiveSelf)
                continue;
            if (child.Get<Element>() is { Sorting: not null } layer)
                _layers.Add(layer);
            CollectLayers(child);
        }
    }
}
