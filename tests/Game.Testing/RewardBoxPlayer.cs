using Engine.Testing;
using Game.Meta.RewardBox;
using Kernel.Level;

namespace Game.Testing;

public static class RewardBoxPlayer
{
    public static bool CanHoldRewardBox(this LevelModel level) => RewardBoxCoreStrategy.FindCandidates(level).Count > 0;

    /// <summary>Plays the level's proof with the mouse until the reward box starts to fly.</summary>
    public static void ClearRewardBox(this HeadlessHost host)
    {
        var box = host.InState<RewardBoxManager>();
        foreach (var id in host.ReadProof())
        {
            host.ClickSlot(id);
            host.Until(() => box.IsActiveWidget || host.IsLevelAtRest, frames: 3000);
            // The box leaves a frame after its container.
            host.Step(3);
            if (box.IsActiveWidget)
                return;
        }
        throw new InvalidOperationException("The level has no reward box");
    }
}
