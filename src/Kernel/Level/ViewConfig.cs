using System.Numerics;
using Newtonsoft.Json;

namespace Kernel.Level;

/// <summary>The distances and durations used to lay out and show a level.</summary>
public sealed record ViewConfig
{
    /// <summary>The skin that replaces the player's in a hard level.</summary>
    public SkinDataSetting? HardLevelSkin { get; init; }
    public SkinDataSetting? HardLevelSkinDark { get; init; }

    public float FogRange { get; init; } = -1.5f;
    public float FogThreshold { get; init; } = 1;

    /// <summary>The fallback bounds of a level with an empty field.</summary>
    public Bounds LevelBounds { get; init; } = new(new Vector3(-4, -4, 0), new Vector3(4, 4, 0));

    public float LayerHeight { get; init; } = 0.5f;

    /// <summary>How much deeper the turned-away side of a two-sided container lies.</summary>
    public float FlippingLayerOffset { get; init; }

    /// <summary>The distance between the centers of adjacent storage containers.</summary>
    public float StorageSpacing { get; init; } = 2.3f;

    /// <summary>The progress along its segment at which a painter paints a block.</summary>
    public float PainterFillSegmentProgress { get; init; } = 0.8f;

    /// <summary>The hint shown while the player picks a container to revive a level.</summary>
    public TemplateReference ReviveHint { get; init; } = new("ReviveHintView");

    public float HardLevelIntroHideDelay { get; init; } = 1;
    public float MysteryContainerUncharmEffectDelay { get; init; } = 0.1f;
    public float ConveyorRedLightDuration { get; init; } = 0.6f;

    /// <summary>The easing of blocks and slots that are being covered.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public Curve FoldCubeCurve { get; init; } = Curve.Line(0, 1);

    /// <summary>The easing of blocks and slots that are being uncovered.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public Curve UnfoldCubeCurve { get; init; } = Curve.Line(0, 1);

    public float SeamlessFallOutDuration { get; init; } = 0.55f;
    public float SeamlessFallInDuration { get; init; } = 0.7f;

    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public Curve SeamlessFallOutCurve { get; init; } = Curve.Smooth(0, 1);

    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public Curve SeamlessFallInCurve { get; init; } = Curve.Smooth(0, 1);
}
