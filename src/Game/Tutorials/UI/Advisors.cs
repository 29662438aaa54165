using System.Numerics;
using Core.Animators;
using Engine.Graphics;

namespace Game.Tutorials.UI;

/// <summary>A picture that is centered on a target and takes no clicks.</summary>
public abstract class Advisor<TModel> : UIComponent<TModel>
    where TModel : PointerAdvisorModel
{
    IAnimationTarget? _target;
    bool _hasMoved;

    protected Advisor(Sprite sprite)
    {
        IgnoresPointer = true;
        Picture = new(sprite) { Place = Place.Center(sprite.Size.X, sprite.Size.Y) };
    }

    public Picture Picture { get; }

    /// <summary>The element that is placed on the target.</summary>
    public Element Pivot { get; } = new() { Place = Place.Center(1, 1) };

    protected abstract bool Follows { get; }

    protected override Element Build()
    {
        Pivot.Add(Picture);
        return new() { Pivot };
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        _target = Model.GetTarget();
        _hasMoved = false;
        Pivot.Alpha = 0;
        return Task.CompletedTask;
    }

    protected override void Update(float dt) => _hasMoved = true;

    protected override void LateUpdate(float dt)
    {
        // The pointer appears only once it has been laid out and placed, and its motion has begun.
        if (_target == null || Size == Vector2.Zero || !_hasMoved || (Pivot.Alpha > 0 && !Follows))
            return;
        Pivot.Object.SetWorldPosition(new(_target.Position, 0));
        Pivot.Alpha = 1;
    }
}

/// <summary>
/// A hand that presses its target again and again. It follows the target, so that it survives a resize.
/// </summary>
public sealed class HandAdvisor() : Advisor<HandAdvisorModel>(TutorialArt.Hand)
{
    const string Bone = "hand";
    const float Turn = 0.25f;

    /// <summary>How far the hand extends to the right of its target.</summary>
    const float Reach = 190;

    Skeleton _skeleton = null!;

    protected override bool Follows => true;

    protected override void OnAwake() =>
        _skeleton = Object
            .Add<Skeleton>()
            .With(Bone, Picture.Object)
            .With(new SkeletonClip("start", Turn).With(Bone, t => Lifted(2 * (1 - t), Ease.OutBack(t))))
            .With(new SkeletonClip("push", 1.1f).With(Bone, t => Lifted(MathF.Pow(MathF.Sin(t * MathF.PI), 2))))
            .With(new SkeletonClip("end", Turn).With(Bone, t => Lifted(2 * t, 1 - t)));

    protected override Task ShowInitiation(CancellationToken ct)
    {
        Sorting = Model.OverrideSorting ? UISortingLayer.UIOverlay + Model.SortingOrder : UISortingLayer.HUDForeground;
        // A window pauses its level.
        _skeleton.IsUnscaled = Model.OverrideSorting;
        _skeleton.SetAnimation(0, "start", loop: false);
        _skeleton.AddAnimation(0, "push", loop: true);
        return base.ShowInitiation(ct);
    }

    protected override Task HideInitiation(CancellationToken ct)
    {
        _skeleton.SetAnimation(0, "end", loop: false);
        return _skeleton.IsUnscaled ? Object.Scene!.Loop.DelayUnscaled(Turn, ct) : Object.Scene!.Loop.Delay(Turn, ct);
    }

    protected override void LateUpdate(float dt)
    {
        base.LateUpdate(dt);
        // Near the right edge the hand comes from the left, so that it stays in view.
        var room = Object.FindInParents<Canvas>()!.ViewSize.X - Pivot.Object.ViewPosition().X;
        Pivot.Object.Scale = new(room < Reach ? -1 : 1, 1, 1);
    }

    static Pose Lifted(float height, float scale = 1) =>
        new(new Vector3(16, -30, 0) * height, Quaternion.Identity, new(scale * (1 + 0.14f * height)));
}

/// <summary>An arrow that bobs in front of its target.</summary>
public sealed class ArrowAdvisor() : Advisor<ArrowAdvisorModel>(TutorialArt.Arrow)
{
    const float Distance = 170;

    float _time;

    protected override bool Follows => Model.Follow;

    protected override Task ShowInitiation(CancellationToken ct)
    {
        Sorting = Model.OverrideSorting ? Model.SortingLayer + Model.SortingOrder : TutorialVeil.AboveLifted;
        Pivot.Object.Angle = Model.Rotation;
        Pivot.Object.Scale = new(Model.Scale);
        return base.ShowInitiation(ct);
    }

    protected override void Update(float dt)
    {
        base.Update(dt);
        _time += dt;
        Picture.Object.Position = new(0, Distance + 36 * MathF.Abs(MathF.Sin(_time * 4)), 0);
    }
}
