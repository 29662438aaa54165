using System.Numerics;
using Engine.Graphics;
using Kernel.Art;

namespace Kernel.View;

/// <summary>The unloader's display: how many conveyor slots are taken, as a number and as one lamp per slot.</summary>
sealed class ConveyorCounter : Component, IDrawn
{
    /// <summary>How much the number grows at the peak of the overflow warning.</summary>
    const float Swelling = 0.18f;

    const float LampsWidth = 272;
    const float LampsY = 31;

    static readonly Vector2 NumberCenter = new(28, -15);
    static readonly Vector2 NumberBox = new(200, 70);
    static readonly Vector2 IconCorner = new(-136, -41);
    static readonly TextStyle Digits = new(62, true);
    static readonly Color TakenColor = Theme.Gold.Specular.ToColor();
    static readonly Color FreeColor = Theme.Steel.Tint.ToColor();
    static readonly Color WarningColor = Theme.Stop.Specular.ToColor();
    static readonly Sprite Icon = BeltArt.Carriage(Theme.Light);
    static readonly Sprite TakenLamp = UnloaderArt.Lamp(isTaken: true);
    static readonly Sprite FreeLamp = UnloaderArt.Lamp(isTaken: false);

    int _fill;
    int _total;

    public string Text { get; private set; } = "";

    /// <summary>The strength of the overflow warning, from 0 to 1.</summary>
    public float Warning { get; set; }

    /// <summary>How many more slots a click would take. Their lamps glow, in red if none would remain.</summary>
    public int Coming { get; set; }

    public void Set(int fill, int total)
    {
        _fill = fill;
        _total = total;
        Text = $"{fill}/{total}";
    }

    public void Draw(Painter painter)
    {
        painter.Draw(Icon, IconCorner, new(54));
        DrawLamps(painter);
        painter.At =
            Matrix3x2.CreateTranslation(-NumberBox / 2)
            * Matrix3x2.CreateScale(1 + Swelling * Warning)
            * Matrix3x2.CreateTranslation(NumberCenter)
            * painter.At;
        painter.Digits(Text, Digits, new(Color.White), "en", NumberBox, Color.Lerp(Color.White, WarningColor, Warning));
    }

    void DrawLamps(Painter painter)
    {
        var pitch = Math.Min(28, LampsWidth / Math.Max(1, _total));
        var size = TakenLamp.Size with { X = Math.Min(pitch, TakenLamp.Size.X) };
        var taken = Color.Lerp(TakenColor, WarningColor, Warning);
        var coming = (_fill + Coming < _total ? TakenColor : WarningColor).Fade(0.6f);
        for (var i = 0; i < _total; i++)
        {
            var center = new Vector2((i - (_total - 1) / 2f) * pitch, LampsY);
            painter.Draw(i < _fill ? TakenLamp : FreeLamp, center - size / 2, size, i < _fill ? taken : FreeColor);
            if (i >= _fill && i < _fill + Coming)
                painter.Draw(TakenLamp, center - size / 2, size, coming);
        }
    }
}
