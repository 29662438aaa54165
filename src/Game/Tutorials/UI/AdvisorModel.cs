using Core.Animators;

namespace Game.Tutorials.UI;

/// <summary>Something that is shown over the screen to guide the player.</summary>
public abstract class AdvisorModel(string? template = null) : UIModel(template);

public sealed class AdvisorController : UIController<AdvisorModel>;

/// <summary>An advisor that points at an anchor or a position.</summary>
public abstract class PointerAdvisorModel(string? anchor, IAnimationTarget? target) : AdvisorModel
{
    public string? Anchor => anchor;
    public IAnimationTarget? Target => target;

    /// <summary>Whether the pointer is drawn above overlay windows, at <see cref="SortingOrder"/> among them.</summary>
    public bool OverrideSorting { get; set; }
    public int SortingOrder { get; set; }

    public IAnimationTarget? GetTarget() =>
        !string.IsNullOrEmpty(Anchor) && AnchorManager.TryGetAnchor(Anchor, out var found)
            ? new AnimationTargetTransform(found, realPosition: true)
            : Target;
}

public sealed class HandAdvisorModel : PointerAdvisorModel
{
    public HandAdvisorModel(IAnimationTarget target)
        : base(null, target) { }

    public HandAdvisorModel(string anchor)
        : base(anchor, null) { }
}

public sealed class ArrowAdvisorModel : PointerAdvisorModel
{
    public ArrowAdvisorModel(string anchor, float rotation, bool follow, float scale)
        : this(anchor, null, rotation, follow, scale) { }

    public ArrowAdvisorModel(IAnimationTarget target, float rotation, bool follow, float scale)
        : this(null, target, rotation, follow, scale) { }

    ArrowAdvisorModel(string? anchor, IAnimationTarget? target, float rotation, bool follow, float scale)
        : base(anchor, target)
    {
        Rotation = rotation;
        Follow = follow;
        Scale = scale;
    }

    /// <summary>In degrees, counter-clockwise from pointing down.</summary>
    public float Rotation { get; }
    public bool Follow { get; }
    public float Scale { get; }

    /// <summary>The <see cref="UISortingLayer"/> that applies if sorting is overridden.</summary>
    public int SortingLayer { get; set; } = UISortingLayer.UIOverlay;
}
