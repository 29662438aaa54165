using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>Explains a feature in a few pictures with a line each.</summary>
public abstract class FeatureInfoWindow<TModel>(EventLook look, string title) : FeatureWindow<TModel>
    where TModel : CampaignFeatureModel
{
    readonly Dictionary<string, Label> _labels = [];

    protected abstract IEnumerable<(Sprite Picture, string Text)> Steps { get; }

    /// <summary>Returns the label of a step, so that its text can be given parameters.</summary>
    protected Label LabelOf(string text) => _labels[text];

    protected override UIContainer Build()
    {
        var frame = new WindowFrame(title, look.Tone);
        foreach (var (picture, text) in Steps)
        {
            _labels[text] = new(text) { Side = Side.Start, Grow = 1 };
            frame.Add(
                new Inlay
                {
                    new Picture(picture) { FixedSize = new(220, 200) },
                    _labels[text],
                }
            );
        }
        frame.Add(AcceptButton("event.continue"));
        return frame;
    }
}
