namespace Core.UI;

/// <summary>Defines how tooltips for its object appear, whoever opens them.</summary>
public sealed class TooltipParametersProvider : Component
{
    /// <summary>The object that the tooltip points at instead of this component's own.</summary>
    public SceneObject? Target { get; set; }

    public TooltipPosition Position { get; set; } = TooltipParameters.DEFAULT_RELATIVE_POSITION;
    public float MaxWidth { get; set; } = TooltipParameters.DEFAULT_MAX_WIDTH;
    public float MaxHeight { get; set; } = TooltipParameters.DEFAULT_MAX_HEIGHT;

    /// <summary>The lifetime in seconds. 0 selects the default.</summary>
    public float Timeout { get; set; }

    public Padding? ContentPadding { get; set; }

    public static implicit operator TooltipParameters(TooltipParametersProvider provider) =>
        new(provider.Target ?? provider.Object, provider.Position)
        {
            MaxWidth = provider.MaxWidth,
            MaxHeight = provider.MaxHeight,
            Timeout = provider.Timeout > 0 ? provider.Timeout : TooltipParameters.DEFAULT_TIMEOUT,
            ContentPadding = provider.ContentPadding,
        };
}
