namespace Core.Haptics;

/// <summary>A device that can vibrate. A desktop has none.</summary>
public interface IHapticPlayer
{
    bool IsAvailable { get; }
    bool IsMutedBySystem { get; }
    void Initialize(bool initialState);
    void Play(HapticType hapticType);
    void Play(float amplitude, float frequency, float duration);

    /// <param name="timings">Milliseconds.</param>
    /// <param name="amplitudes">One for each of them.</param>
    void Play(long[] timings, int[] amplitudes);
    void Stop();
    void Debug();
    void PlayTemplate(int template);
    void Activate();
}
