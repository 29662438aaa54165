using System.Numerics;

namespace Engine.Graphics;

/// <summary>A text by its key. Where it does not fit it gets smaller, down to 60 %, before it is cut.</summary>
public class Label : Element, IDrawn
{
    const float Smallest = 0.6f, Step = 0.08f;

    string _key;
    object[] _arguments = [];
    Text? _text;
    Vector2 _room;
    int _version = -1;

    public Label(string key = "", TextKind kind = TextKind.Body)
    {
        _key = key;
        Style = TextStyle.Of(kind);
    }

    public Label(TextKind kind) : this("", kind) { }

    public TextStyle Style { get; set => Change(ref field, value); }
    public Side Side { get; set => Change(ref field, value); } = Side.Centre;
    public int MaxLines { get; set => Change(ref field, value); } = 1000;

    /// <summary>Instead of what its ground asks for.</summary>
    public Ink? Ink { get; set; }

    public string Key
    {
        get => _key;
        set => Set(value);
    }

    /// <summary>What can be read, in the player's language.</summary>
    public string Words
    {
        get
        {
            try { return Object.Above<Canvas>()?.Translate(_key, _arguments) ?? _key; }
            catch (FormatException e)
            {
                Log.Error($"[Text] '{_key}' with {_arguments.Length} arguments: {e.Message}");
                return _key;
            }
        }
    }

    /// <summary>As it was last laid out.</summary>
    internal Text? Text => _text;

    protected override bool Yields => true;

    public void Set(string key, params object[] arguments)
    {
        if (key == _key && arguments.AsSpan().SequenceEqual(_arguments)) return;
        _key = key;
        _arguments = arguments;
        _text = null;
        Object.Relayout();
    }

    public void Draw(Painter painter)
    {
        if (_text is not { Size.X: > 0 } text) return;
        var free = Size - text.Size;
        var isLeft = Side == Side.Start != Object.Above<Canvas>()!.IsRightToLeft;
        painter.Text(text, Ink ?? Object.Above<IGround>()?.InkOn(painter.Theme, Style.IsQuiet) ?? painter.Theme.InkOnSheet(Style.IsQuiet), new(Side == Side.Centre ? free.X / 2 : isLeft ? 0 : free.X, free.Y / 2));
    }

    protected override Vector2 MeasureContent(float width) => Fit(new(width, float.PositiveInfinity))?.Size ?? Vector2.Zero;

    protected override void ArrangeChildren(bool mirror) => Fit(Size);

    /// <summary>A text that still fits is not set again: it is mostly measured in one room and placed in a smaller one.</summary>
    Text? Fit(Vector2 room)
    {
        if (Object.Above<Canvas>() is not { } canvas) return null;
        if (_version != canvas.TextVersion) _text = null;
        var isKept = _text is { } text && text.Size.X <= room.X + 0.5f && text.Size.Y <= room.Y + 0.5f
            && (room.X <= _room.X + 0.5f || text.LineCount == 1 && !text.IsCut && text.Style == Style);
        if (isKept) return _text;

        _version = canvas.TextVersion;
        _room = room;
        var words = Words;
        for (var scale = 1f; ; scale -= Step)
        {
            _text = Set(scale, room.X);
            if (scale - Step >= Smallest && (_text.IsCut || _text.BreaksWords || _text.Size.Y > room.Y + 0.5f)) continue;
            if (Side == Side.Centre && _text.LineCount is > 1 and < 5) Balance(scale, room.X);
            return _text;
        }

        Text Set(float scale, float width) => new(words, Style with { Size = Style.Size * scale }, canvas.Language, width, Side, MaxLines);

        // Centred lines of nearly the same length, instead of a last one with a single word.
        void Balance(float scale, float most)
        {
            var least = most / 2;
            for (var i = 0; i < 5; i++)
            {
                var width = (least + most) / 2;
                var narrower = Set(scale, width);
                if (narrower.LineCount == _text!.LineCount && !narrower.BreaksWords && !narrower.IsCut) (_text, most) = (narrower, width);
                else least = width;
            }
        }
    }
}
