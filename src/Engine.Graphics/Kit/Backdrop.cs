using System.Numerics;

namespace Engine.Graphics;

/// <summary>The full-screen background.</summary>
public sealed class Backdrop(Mood mood = Mood.Normal) : Element, IDrawn
{
    static readonly Look[] Moods =
    [
        .. Enum.GetValues<Mood>()
            .Select(mood => new Look((theme, isWide) => BackdropArt.Backdrop(theme, mood, isWide))),
    ];

    Look _look = Moods[(int)mood];

    /// <summary>Selects a standard gradient. Setting it drops the colors of <see cref="SetColors"/>.</summary>
    public Mood Mood
    {
        get;
        set
        {
            field = value;
            _look = Moods[(int)value];
            Colors = null;
        }
    } = mood;

    /// <summary>The colors that replace those of the mood, if any.</summary>
    public (Color Top, Color Foot)? Colors { get; private set; }

    public void SetColors(Color top, Color foot)
    {
        if (Colors == (top, foot))
            return;
        Colors = (top, foot);
        _look = new((theme, isWide) => BackdropArt.Backdrop(theme, top.ToSkia(), foot.ToSkia(), isWide));
    }

    public void Draw(Painter painter)
    {
        var canvas = Object.FindInParents<Canvas>()!;
        if (Size != canvas.Size)
        {
            painter.Draw(_look.Tall, Vector2.Zero, Size);
            return;
        }
        if (painter.Alpha > 0.5f)
            painter.Ground = _look;
        DrawOverWindow(painter, canvas, _look);
    }

    /// <summary>Draws a backdrop that covers the whole window, in the space of the canvas.</summary>
    internal static void DrawOverWindow(Painter painter, Canvas canvas, Look? look)
    {
        look ??= Moods[(int)Mood.Normal];
        var window = canvas.WindowSize / canvas.Design.ScaleIn(canvas.WindowSize);
        var sprite = window.X > window.Y ? look.Wide : look.Tall;
        var size = sprite.Size * Math.Max(window.X / sprite.Size.X, window.Y / sprite.Size.Y);
        painter.Draw(sprite, (canvas.Size - size) / 2, size);
    }

    /// <summary>One gradient for both shapes of the window.</summary>
    internal sealed class Look(Func<Theme, bool, Recipe> recipe)
    {
        public Sprite Tall { get; } = new(theme => recipe(theme, false));
        public Sprite Wide { get; } = new(theme => recipe(theme, true));
    }
}
