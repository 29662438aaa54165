namespace Core.Haptics;

/// <summary>Plays haptic feedback. Does nothing on devices that cannot vibrate.</summary>
public interface IHapticManager
{
    /// <summary>Whether the device supports haptics. If not, the setting is hidden.</summary>
    bool IsAvailable { get; }

    /// <summary>The player's setting, stored in the profile.</summary>
    bool Enabled { get; set; }
    void Play(HapticType hapticType);
    void Play(float amplitude, float frequency, float duration);
    void Stop();
    void ActivateHaptic();
}
