using Game.Boosters.UI;

namespace Game.Items;

/// <summary>How granted items fly to their counters.</summary>
public static class GameProjectiles
{
    static readonly AudioReference TakeOff = new("sounds/fly");
    static readonly TemplateReference Large = new(nameof(LargeProjectileItemView));

    /// <summary>A small burst away from the source, then an arc to the target, one copy after another.</summary>
    public static FlyAnimations Animations =>
        new(
            new FlyAnimation(
                FlyAnimations.Reward,
                new OffsetFlyProcessor(
                    new()
                    {
                        Time = 0.28f,
                        Easing = Ease.OutCubic,
                        ScaleCurveXY = Curve.Line(0.5f, 1),
                    }
                )
                {
                    RangeX = new(-150, 150),
                    RangeY = new(-150, 90),
                    Delay = new(0.02f, 0.02f),
                },
                new LerpFlyProcessor(
                    new()
                    {
                        Time = 0.55f,
                        Easing = Ease.InQuad,
                        PositionCurveY = new(new(0, 0, 0, -0.55f), new(0.45f, -0.12f), new(1, 0, 0.42f, 0)),
                        ScaleCurveXY = new(new(0, 1), new(0.3f, 1.12f), new(1, 0.7f)),
                    }
                )
                {
                    Delay = new(0.045f, 0.045f),
                }
            ),
            new FlyAnimation(
                ConveyorSlotProjectile.Animation,
                new LerpFlyProcessor(
                    new()
                    {
                        Time = 0.55f,
                        Easing = Ease.InOutQuad,
                        ScaleCurveXY = new(new(0, 0.9f), new(0.45f, 1.4f), new(1, 0.5f)),
                    }
                )
            )
        );

    public static ProjectileConfig Config =>
        new(
            new ProjectileGroup(
                ProjectileGroup.UIMask,
                new ProjectileSetting
                {
                    Limit = new(1, 3),
                    Projectile = Large,
                    Sound = TakeOff,
                },
                new ProjectileItem(GameItems.Coins) { Limit = new(1, 12), Sound = TakeOff },
                new ProjectileUnlimitedItem(GameItems.Lives)
                {
                    Limit = new(1, 5),
                    Unlimited = Large,
                    Sound = TakeOff,
                }
            )
        );
}
