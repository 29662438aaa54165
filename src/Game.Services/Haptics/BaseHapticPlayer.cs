namespace Game.Services.Haptics;

/// <summary>A player that does nothing.</summary>
abstract class BaseHapticPlayer : IHapticPlayer
{
    public bool IsAvailable { get; protected set; }
    public bool IsMutedBySystem => false;
    public virtual bool CanVibrate => true;

    public virtual void Initialize(bool initialState) { }

    public virtual void Play(HapticType hapticType) { }

    public virtual void Play(float amplitude, float frequency, float duration) { }

    public virtual void Play(long[] timings, int[] amplitudes) { }

    public virtual void PlayTemplate(int template) { }

    public virtual void Stop() { }

    public void Debug() { }

    public void Activate() { }
}

/// <summary>The player of phones that are too old for waveforms. It is never available.</summary>
sealed class LegacyHapticPlayer : BaseHapticPlayer;

/// <summary>Logs each request, so that the admin panel's controls work on a device that cannot vibrate.</summary>
sealed class DummyHapticPlayer : BaseHapticPlayer
{
    public override bool CanVibrate => false;

    public override void Initialize(bool initialState) => IsAvailable = true;

    public override void Play(HapticType hapticType) => Log.Info($"Haptic (dummy): {hapticType}");

    public override void Play(float amplitude, float frequency, float duration) =>
        Log.Info(FormattableString.Invariant($"Haptic (dummy): amp={amplitude}, freq={frequency}, dur={duration}"));

    public override void PlayTemplate(int template) => Log.Info($"Haptic (dummy): template={template}");
}
