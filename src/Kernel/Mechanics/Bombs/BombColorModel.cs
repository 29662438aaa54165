using Kernel.Blocks;
using Kernel.Level;

namespace Kernel.Mechanics.Bombs;

/// <summary>A cylinder block with a countdown, which runs while the block is not blocked.</summary>
public sealed class BombColorModel(BombColorData data)
    : BlockBase<BombColorData>(data),
        IBlockColorFeature,
        IFeatureTickable
{
    /// <summary>The seconds between being unblocked and the start of the countdown.</summary>
    public const float AWAKE_DURATION = 1.15f;

    /// <summary>The remaining seconds below which the alert frame is shown.</summary>
    public const float AlertSeconds = 10;

    public BlockColorData BlockColorData => Data.Block!;
    public override int Color => BlockColorData.Color;
    public override BlockShape Shape => BlockShape.Cylinder;
    public bool Spring => false;
    public bool IsJumpedOut => false;
    public float Lifetime => Data.Lifetime;
    public float AwakeTimer { get; private set; } = AWAKE_DURATION;
    public float Timer { get; private set; } = data.Lifetime;

    /// <summary>The remaining fraction of the countdown.</summary>
    public float Progress => Timer / Lifetime;
    public bool IsTimerStarted { get; private set; }
    public bool Ticking => IsTimerStarted && !IsBlocked;

    /// <summary>Whether the alert frame is due.</summary>
    public bool FrameActive { get; private set; }
    public bool AlertActivated { get; private set; }
    public string AlertKeyMode => $"{nameof(BombColorModel)}{ID}";

    public void DoSpring() { }

    public bool TryTick(float dt, out bool looksDifferent)
    {
        looksDifferent = !IsBlocked && AwakeTimer <= 0;
        if (looksDifferent)
        {
            IsTimerStarted = true;
            Timer = Math.Max(0, Timer - dt);
        }
        else if (!IsBlocked)
            AwakeTimer -= dt;
        FrameActive |= Timer < AlertSeconds;
        return Timer > 0;
    }

    public bool TryActiveAlert()
    {
        if (!FrameActive || AlertActivated)
            return false;
        AlertActivated = true;
        return true;
    }

    /// <summary>Sets the remaining seconds, for the admin panel.</summary>
    public void SetTimer(int seconds, bool asLifetime)
    {
        Timer = seconds;
        if (asLifetime)
            Data.Lifetime = Math.Max(1, seconds);
    }

    public void ResetTimer()
    {
        FrameActive = false;
        AlertActivated = false;
        Timer = Lifetime;
        AwakeTimer = AWAKE_DURATION;
    }

    /// <summary>Creates the block that an explosion leaves behind, without adding it to the level.</summary>
    public BlockColorModel GetColorBlock(int instanceId, int ownerId, bool blocked) =>
        new(
            new()
            {
                ID = instanceId,
                OwnerID = ownerId,
                Color = Color,
                Shape = BlockShape.BombCylinder,
            }
        )
        {
            IsBlocked = blocked,
        };
}
