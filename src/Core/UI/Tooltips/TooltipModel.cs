namespace Core.UI;

/// <summary>Describes a tooltip, whose content is a list of modules such as texts and buttons.</summary>
public sealed class TooltipModel : UIModel
{
    readonly List<IUIModuleInjection> _injections = [];

    /// <param name="template">A class derived from <see cref="Tooltip"/> to show instead of it.</param>
    public TooltipModel(TooltipParameters parameters, string? template = null)
        : base(template ?? typeof(Tooltip).FullName) => Parameters = parameters;

    public TooltipParameters Parameters { get; }
    public IReadOnlyList<IUIModuleInjection> Injections => _injections;

    /// <summary>Called when the player presses the tooltip.</summary>
    public Action? ClickCallback { get; set; }

    /// <summary>Called when the tooltip has closed or will not be shown.</summary>
    public Action? CloseCallback { get; set; }

    /// <summary>Returns the parameters of the target's provider component, or the defaults.</summary>
    public static TooltipParameters BuildParameters(
        SceneObject target,
        TooltipPosition position = TooltipParameters.DEFAULT_RELATIVE_POSITION
    ) => target.Get<TooltipParametersProvider>() is { } provider ? provider : new TooltipParameters(target, position);

    public static TooltipModel CreateTextTooltip(TooltipParameters parameters, LocalizationText text) =>
        new TooltipModel(parameters).AddContentText(text);

    public static TooltipModel CreateTextTooltip(SceneObject target, LocalizationText text, TooltipPosition position) =>
        CreateTextTooltip(BuildParameters(target, position), text);

    public TooltipModel SetLayer(UILayer layer)
    {
        Layer = layer;
        return this;
    }

    public TooltipModel AddContentText(LocalizationText text) =>
        AddContent(new TooltipContentTextInjection(text, null, $"text_{_injections.Count}", _injections.Count));

    public TooltipModel AddContent(IUIModuleInjection injection)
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
