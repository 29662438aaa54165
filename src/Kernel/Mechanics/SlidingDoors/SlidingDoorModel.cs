using Kernel.Containers;
using Kernel.Level;

namespace Kernel.Mechanics.SlidingDoors;

/// <summary>A door that is active, and blocks its container, while too few conveyor buttons are pressed.</summary>
public sealed class SlidingDoorModel(SlidingDoorData data)
    : ContainerFeatureModel<SlidingDoorData>(data),
        IContainerBlocker,
        IFadeAbleModel,
        IFeatureTickable
{
    const float GracePeriod = 1;

    public int RequiredButtons => Data.Buttons;

    /// <summary>The last count of pressed buttons. It equals <see cref="RequiredButtons"/> while the door is open.</summary>
    public int Buttons { get; set; }

    /// <summary>Whether the door closes when <see cref="Timer"/> has run out.</summary>
    public bool WaitForClose { get; private set; }

    public float Timer { get; private set; }
    public override bool IsActive => Buttons != RequiredButtons;
    public bool Ticking => !IsOverlapped;
    bool IContainerBlocker.HasRemedy => true;
    bool IFeatureTickable.AlertActivated => false;
    string IFeatureTickable.AlertKeyMode => "";

    public int GetDiffButtons() => RequiredButtons - Buttons;

    public bool IsTick() => Timer > 0;

    public void ActivateTimer()
    {
        WaitForClose = true;
        Timer = GracePeriod;
    }

    public void ResetTimer()
    {
        WaitForClose = false;
        Timer = 0;
    }

    public bool TryTick(float dt, out bool looksDifferent)
    {
        looksDifferent = false;
        if (!Ticking || !IsTick())
            return true;
        Timer -= dt;
        return IsTick();
    }

    bool IFeatureTickable.TryActiveAlert() => false;
}
