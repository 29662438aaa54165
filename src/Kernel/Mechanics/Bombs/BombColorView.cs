using System.Numerics;
using Engine.Graphics;
using Kernel.Animations;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.View;

namespace Kernel.Mechanics.Bombs;

/// <summary>Draws a bomb, upright wherever it is, with its remaining seconds and a spark that burns down.</summary>
public sealed class BombColorView : BlockColorFeatureView<BombColorModel>
{
    /// <summary>Beside the fuse, because a container's tag lies over the lower edge of its cells.</summary>
    static readonly Vector2 LabelAt = new(-20, -35);

    static readonly Vector2 FuseEnd = new(45, -50),
        FuseStart = new(27, -45);
    static readonly Sprite Label = new(FieldArt.TimerPlate(Theme.Brand)),
        AlertLabel = new(FieldArt.TimerPlate(Theme.Stop)),
        Spark = new(ParticleArt.Spark);
    static readonly TextStyle Digits = new(34, true);

    int _seconds;
    float _time;
    bool _isLabelShown;

    protected override BlockShape DrawnShape => BlockShape.BombCylinder;

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        base.UpdateView(format);
        _seconds = (int)MathF.Ceiling(format != null ? Model.Lifetime : Model.Timer);
        _isLabelShown = Model.Ticking || format != null;
    }

    protected override void LateUpdate(float dt)
    {
        Views.LookAtCamera(Object);
        _time = Model.Ticking ? _time + dt : 0;
    }

    protected override void DrawOver(Painter painter)
    {
        if (!_isLabelShown)
            return;
        var spark = new Vector2(34 + 8 * MathF.Sin(_time * 23));
        painter.Draw(
            Spark,
            Vector2.Lerp(FuseStart, FuseEnd, Model.Progress) - spark / 2,
            spark,
            Theme.Gold.Specular.ToColor()
        );

        painter.Move(LabelAt);
        // The label beats once a second, and harder during the alert.
        painter.Scale(1 + (Model.FrameActive ? 0.3f : 0.1f) * Ease.InQuint(Model.Timer % 1));
        painter.Draw(Model.FrameActive ? AlertLabel : Label);
        painter.Number(_seconds, Digits, Label.Size);
    }
}
