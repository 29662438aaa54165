namespace Core.UI;

/// <summary>A text with the requirements under which it applies.</summary>
public sealed record RequirementText(LocalizationText Text, params IReadOnlyList<IRequirement> Requirements);

/// <summary>A help button that shows a text. Add a <see cref="TooltipParametersProvider"/> to adjust it.</summary>
public class TooltipTextButton(LocalizationText text = default) : SquareButton(Sign.Help)
{
    [Inject]
    readonly TooltipController _tooltips = null!;

    public LocalizationText Text { get; set; } = text;
    public UILayer Layer { get; init; } = UILayer.UI;

    public virtual void ShowTooltip() => _tooltips.Show(TooltipModel.CreateTextTooltip(this, Text).SetLayer(Layer));

    protected override void Click() => ShowTooltip();
}

/// <summary>A help button that shows the first text whose requirements hold.</summary>
public sealed class TooltipRequirementTextButton(params IReadOnlyList<RequirementText> texts) : TooltipTextButton
{
    [Inject]
    readonly RequirementChecker _checker = null!;

    public override void ShowTooltip()
    {
        if (texts.FirstOrDefault(text => _checker.Check(text.Requirements)) is not { } chosen)
            return;
        Text = chosen.Text;
        base.ShowTooltip();
    }
}
