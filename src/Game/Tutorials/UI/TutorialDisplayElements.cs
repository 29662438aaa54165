using System.Numerics;
using Engine.Graphics;
using Kernel.View;

namespace Game.Tutorials.UI;

/// <summary>A display element that is registered while its object is active.</summary>
public abstract class TutorialElementBase(string id) : Component, ITutorialDisplayElement
{
    TutorialDisplayManager? _manager;

    /// <summary>Unlike <see cref="Component.IsActive"/>, this stays set for a widget that was pooled as its HUD hid.</summary>
    bool _isEnabled;

    public string Id { get; private set; } = id;

    public abstract void SetVisible(bool visible, int index);

    public void SetId(string value)
    {
        Unregister();
        Id = value;
        Register();
    }

    protected override void Enabled()
    {
        _isEnabled = true;
        Register();
    }

    protected override void Disabled()
    {
        _isEnabled = false;
        Unregister();
    }

    void Register()
    {
        if (_isEnabled)
            _manager?.RegisterElement(this);
    }

    void Unregister()
    {
        _manager?.UnregisterElement(this);
        SetVisible(false, 0);
    }

    /// <summary>A game state without tutorials has no manager.</summary>
    [Inject]
    void Join(DependencyContainer services)
    {
        Unregister();
        _manager = services.TryGet<TutorialDisplayManager>();
        Register();
    }
}

/// <summary>An area that the veil leaves open.</summary>
public interface ITutorialVeilExclusion
{
    /// <param name="rect">The left, bottom, right and top edges, as fractions of the view.</param>
    bool TryGetViewportRect(out Vector4 rect);
}

public sealed class TutorialVeilExclusionRegistry
{
    readonly List<ITutorialVeilExclusion> _exclusions = [];

    public IReadOnlyList<ITutorialVeilExclusion> Exclusions => _exclusions;

    public void Register(ITutorialVeilExclusion exclusion)
    {
        if (!_exclusions.Contains(exclusion))
            _exclusions.Add(exclusion);
    }

    public void Unregister(ITutorialVeilExclusion exclusion) => _exclusions.Remove(exclusion);
}

/// <summary>Cuts a hole around the clickable areas of a level object while its id is revealed.</summary>
public sealed class TutorialGameplayDisplayElement(string id = "") : TutorialElementBase(id), ITutorialVeilExclusion
{
    const float Padding = 15;

    readonly List<HitArea> _areas = [];

    [Inject]
    readonly TutorialVeilExclusionRegistry? _registry = null;

    [Inject]
    readonly ViewManager _views = null!;

    public override void SetVisible(bool visible, int index)
    {
        if (visible)
            _registry?.Register(this);
        else
            _registry?.Unregister(this);
    }

    public bool TryGetViewportRect(out Vector4 rect)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        _areas.Clear();
        Object.Collect(_areas);
        foreach (var area in _areas)
        {
            for (var corner = 0; corner < 4; corner++)
            {
                var local = new Vector3(area.Size * new Vector2(corner % 2 - 0.5f, corner / 2 - 0.5f), 0);
                var point = _views.WorldToUIPos(
                    (Pose.Identity with { Position = local }).Under(area.Object.WorldPose()).Position
                );
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
        }
        var view = _views.Scene.View.Object.FindInParents<Canvas>()?.Size ?? Vector2.Zero;
        var edges = new Vector4(min.X - Padding, min.Y - Padding, max.X + Padding, max.Y + Padding);
        rect = Vector4.Clamp(edges / new Vector4(view, view.X, view.Y), Vector4.Zero, Vector4.One);
        return rect.Z > rect.X && rect.W > rect.Y;
    }
}
