namespace Core.Haptics;

/// <summary>Turns haptic requests into vibrations.</summary>
public interface IHapticPlayer
{
    bool IsAvailable { get; }
    bool IsMutedBySystem { get; }

    /// <summary>Whether the player can feel it. If not, it serves only the admin panel.</summary>
    bool CanVibrate => true;

    void Initialize(bool initialState);
    void Play(HapticType hapticType);
    void Play(float amplitude, float frequency, float duration);

    /// <param name="timings">The duration of each pulse in milliseconds.</param>
    /// <param name="amplitudes">The amplitude of each pulse.</param>
    void Play(long[] timings, int[] amplitudes);
    void Stop();
    void Debug();
    void PlayTemplate(int template);
    void Activate();
}
