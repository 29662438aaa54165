using Engine.Graphics;

namespace Core.UI;

/// <summary>A text with the requirements under which it applies.</summary>
public sealed record RequirementText(LocalizationText Text, params IReadOnlyList<IRequirement> Requirements);

/// <summary>A help button that shows the first text whose requirements hold.</summary>
public sealed class TooltipTextButton : SquareButton
{
    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly RequirementChecker _checker = null!;
    readonly IReadOnlyList<RequirementText> _texts;

    public TooltipTextButton(params IReadOnlyList<RequirementText> texts)
        : base(Sign.Help)
    {
        _texts = texts;
        Clicked = ShowTooltip;
    }

    public UILayer Layer { get; init; } = UILayer.UI;

    void ShowTooltip()
    {
        if (_texts.FirstOrDefault(text => _checker.Check(text.Requirements)) is { } chosen)
            _tooltips.Show(TooltipModel.CreateTextTooltip(this, chosen.Text, Layer));
    }
}
