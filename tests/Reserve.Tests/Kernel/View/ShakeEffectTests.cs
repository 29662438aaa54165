/*
 * Checks that a shake waits for its interval in real time, and that disabling its owner restores
 * the target's position and scale.
 */
using Engine.Testing;

namespace Kernel.Tests.View;

public sealed class ShakeEffectTests
{
    [Fact]
    public void A_shake_repeats_in_real_time_and_resets_when_disabled()
    {
        using var host = new HeadlessHost();
        var owner = host.Loop.Scene.Root.AddChild("Owner");
        var target = owner.AddChild("Target");
        host.Loop.TimeScale = 0.5f;
        owner.Add(new ShakeEffect(target, new Random(1)) { Interval = 1 });

        // 59 steps stay just below the interval of 1 s. At half speed, scaled time would need
        // about 120 steps, not 67.
        host.Step(59);
        Assert.Equal(default, target.Position);
        host.Step(8);
        Assert.NotEqual(default, target.Position);
        owner.IsActiveSelf = false;
        Assert.Equal((default, Vector3.One), (target.Position, target.Scale));
    }
}
