using Engine.Graphics;

namespace Game.Meta.LiveOps;

/// <summary>The window of a campaign's feature that explains it in an <see cref="InfoFrame"/>.</summary>
public abstract class FeatureInfoWindow<TModel>(EventLook look, string title) : FeatureWindow<TModel>
    where TModel : CampaignFeatureModel
{
    readonly Dictionary<string, Label> _labels = [];

    protected abstract IEnumerable<(Sprite Picture, string Text)> Steps { get; }

    /// <summary>Returns the label of a step, so that its text can be given parameters.</summary>
    protected Label LabelOf(string text) => _labels[text];

    protected override UIContainer Build()
    {
        var steps = Steps.ToList();
        foreach (var (_, text) in steps)
            _labels[text] = InfoFrame.LabelOf(text);
        return InfoFrame.Create(title, look.Tone, steps.Select(step => (step.Picture, _labels[step.Text])), Accept);
    }
}
