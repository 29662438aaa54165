namespace Game.Services.Haptics;

/// <summary>A phone's vibration service. The desktop binds none. Every member may throw.</summary>
public interface IVibrator
{
    string Manufacturer { get; }
    string Brand { get; }
    string Model { get; }
    int ApiLevel { get; }

    /// <summary>Connects to the service.</summary>
    void Open();

    /// <param name="timings">The duration of each step in milliseconds.</param>
    /// <param name="amplitudes">The strength of each step, from 0 (a pause) to 255.</param>
    void Vibrate(long[] timings, int[] amplitudes);

    void VibratePredefined(int effect);

    void Cancel();

    /// <summary>Connects to the additional engine of Samsung phones.</summary>
    ISamsungHapticEngine OpenSamsungEngine();
}

public interface ISamsungHapticEngine
{
    void Play(int effect);
    void Vibrate(int amplitude, int milliseconds);
    void Stop();
}
