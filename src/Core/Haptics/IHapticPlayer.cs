namespace Core.Haptics;

/// <summary>A device that can vibrate. Not bound on the desktop.</summary>
public interface IHapticPlayer
{
    bool IsAvailable { get; }
    bool IsMutedBySystem { get; }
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
