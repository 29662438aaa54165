namespace Core.UI;

/// <summary>A hint that points at something: texts, buttons, whatever a feature has a module for.</summary>
public sealed class TooltipModel : UIModel
{
    readonly List<UIModuleInjection> _injections = [];

    public TooltipModel(TooltipParameters parameters, UILayer layer = UILayer.UI) =>
        (Parameters, Layer) = (parameters, layer);

    public TooltipParameters Parameters { get; }
    public IReadOnlyList<UIModuleInjection> Injections => _injections;

    /// <summary>The player pressed the tooltip itself.</summary>
    public Action? ClickCallback { get; set; }

    /// <summary>It is gone, or never came.</summary>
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

    /// <summary>The same kind of thing at the same place: asked for again, it closes.</summary>
    public bool ContentEquals(TooltipModel other) =>
        (Parameters.Target, Parameters.Position) == (other.Parameters.Target, other.Parameters.Position)
        && _injections.Count == other._injections.Count
        && _injections.TrueForAll(other._injections.Contains);

    protected override void OnDispose() => CloseCallback?.Invoke();
}
