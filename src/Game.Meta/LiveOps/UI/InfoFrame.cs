using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>Explains a feature in a few pictures with a line each. All windows that an info button opens look like this.</summary>
public static class InfoFrame
{
    /// <param name="close">Called by the button below the lines.</param>
    public static WindowFrame Create(
        string title,
        Tone tone,
        IEnumerable<(Sprite Picture, string Text)> steps,
        Action close
    ) => Create(title, tone, steps.Select(step => (step.Picture, LabelOf(step.Text))), close);

    /// <param name="steps">The pictures with labels from <see cref="LabelOf"/>, whose texts can be given parameters.</param>
    public static WindowFrame Create(
        string title,
        Tone tone,
        IEnumerable<(Sprite Picture, Label Label)> steps,
        Action close
    )
    {
        var frame = new WindowFrame(title, tone);
        foreach (var (picture, label) in steps)
            frame.Add(
                new Inlay
                {
                    new Picture(picture) { FixedSize = new(220, 200) },
                    label,
                }
            );
        var foot = new Row { Pack = Align.Center };
        foot.Add(EventFrame.GoButton("event.continue", close));
        frame.Add(foot);
        return frame;
    }

    public static Label LabelOf(string text) => new(text) { Side = Side.Start, Grow = 1 };
}
