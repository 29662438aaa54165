namespace Core.Haptics;

/// <summary>Lets the player feel what happens, on devices that can. Elsewhere every request does nothing.</summary>
public interface IHapticManager
{
    /// <summary>Without it there is no setting to offer.</summary>
    bool IsAvailable { get; }

    /// <summary>The player's choice, kept in the profile.</summary>
    bool Enabled { get; set; }
    void Play(HapticType hapticType);
    void Play(float amplitude, float frequency, float duration);
    void Stop();
    void ActivateHaptic();
}
