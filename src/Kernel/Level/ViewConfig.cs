using System.Numerics;

namespace Kernel.Level;

/// <summary>The measures by which a level is laid out and shown.</summary>
public sealed record ViewConfig
{
    public float FogRange { get; init; } = -1.5f;
    public float FogThreshold { get; init; } = 1;

    /// <summary>For a level without any size of its own.</summary>
    public Bounds LevelBounds { get; init; } = new(new Vector3(-4, -4, 0), new Vector3(4, 4, 0));

    public float LayerHeight { get; init; } = 0.5f;
    public float FlippingLayerOffset { get; init; }

    /// <summary>Between the middles of neighbouring spare containers.</summary>
    public float StorageSpacing { get; init; } = 2;

    /// <summary>How far along its segment a painter fills a block.</summary>
    public float PainterFillSegmentProgress { get; init; } = 0.8f;

    public float HardLevelIntroHideDelay { get; init; } = 1;
    public float MysteryContainerUncharmEffectDelay { get; init; } = 0.1f;
    public float ConveyorRedLightDuration { get; init; } = 0.6f;
    public float SeamlessFallOutDuration { get; init; } = 0.55f;
    public float SeamlessFallInDuration { get; init; } = 0.7f;
}
