namespace Core.UI;

/// <summary>Describes a tooltip, whose content is a list of modules such as texts and buttons.</summary>
public sealed class TooltipModel : UIModel
{
    readonly List<UIModuleInjection> _injections = [];

    public TooltipModel(TooltipParameters parameters, UILayer layer = UILayer.UI)
    {
        Parameters = parameters;
        Layer = layer;
    }

    public TooltipParameters Parameters { get; }
    public IReadOnlyList<UIModuleInjection> Injections => _injections;

    /// <summary>Called when the player presses the tooltip.</summary>
    public Action? ClickCallback { get; set; }

    /// <summary>Called when the tooltip has closed or will not be shown.</summary>
    public Action? CloseCallback { get; set; }

    public static TooltipModel CreateTextTooltip(
        TooltipParameters parameters,
        LocalizationText text,
        UILayer layer = UILayer.UI
    ) => new TooltipModel(parameters, layer).AddContentText(text);

    public TooltipModel AddContentText(LocalizationText text) =>
        AddContent(new TooltipContentTextInjection(text, $"text_{_injections.Count}", _injections.Count));

    public TooltipModel AddContent(UIModuleInjection injection)
    {
        _injections.Add(injection);
        return this;
    }

    /// <summary>Returns whether both tooltips have the same target, position and content.</summary>
    public bool ContentEquals(TooltipModel other) =>
        (Parameters.Target, Parameters.Position) == (other.Parameters.Target, other.Parameters.Position)
        && _injections.Count == other._injections.Count
        && _injections.TrueForAll(other._injections.Contains);

    protected override void OnDispose() => CloseCallback?.Invoke();
}
