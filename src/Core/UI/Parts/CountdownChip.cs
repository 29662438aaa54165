using Engine.Graphics;

namespace Core.UI;

/// <summary>A countdown in white on a dark pill, readable on any background.</summary>
public sealed class CountdownChip : Element, IDrawn, IGround
{
    static readonly Sprite Chip = EventArt.Chip(Toy.Night.Tint);

    public CountdownChip(float textSize = 36)
    {
        FixedSize = new(textSize * 5.6f, textSize * 1.5f);
        Timer = new()
        {
            Style = new(textSize, true),
            MaxLines = 1,
            Place = Place.Fill(14, 0, 14, 0),
        };
        Add(Timer);
    }

    public Timer Timer { get; }

    /// <summary>Formats seconds as their two largest units, such as "4m 59s".</summary>
    public static string Format(long seconds) => Time.Format(seconds, TimeFormat.d_h_m_s_short, " ");

    public Ink InkOn(Theme theme, bool isQuiet) => new(Color.White);

    public void Draw(Painter painter) => painter.DrawNineSlice(Chip, Size);
}
