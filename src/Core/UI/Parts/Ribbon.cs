using Engine.Graphics;

namespace Core.UI;

/// <summary>A ribbon that carries the title of a reward, an offer or a shelf.</summary>
public sealed class Ribbon : Element, IGround
{
    readonly Tone _tone;

    public Ribbon(TextKey title = default, Tone? tone = null, float width = 900)
    {
        _tone = tone ?? Theme.Stop;
        FixedSize = new(width, 130);
        Title = new(title)
        {
            Style = new(60, true),
            MaxLines = 1,
            Place = Place.Center(width - 200, 84, 0, 12),
        };
        Add([new Picture(EventArt.Ribbon(_tone, width)), Title]);
    }

    public Label Title { get; }

    public Ink InkOn(Theme theme, bool isQuiet) => _tone.Ink;
}
