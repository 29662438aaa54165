using static Core.Haptics.HapticType;

namespace Game.Services.Haptics;

/// <summary>Plays each kind of feedback as a waveform. No failure of the device reaches the caller.</summary>
class WaveformHapticPlayer(IVibrator vibrator) : BaseHapticPlayer
{
    public const int MinApiLevel = 26;

    const int ClickEffect = 0,
        DoubleClickEffect = 1;

    static readonly Dictionary<HapticType, (long[] Timings, int[] Amplitudes)> FALLBACK_PATTERNS = new()
    {
        [Selection] = ([10], [80]),
        [Success] = ([20, 40, 20], [120, 180, 120]),
        [Warning] = ([100, 100], [150, 0]),
        [Failure] = ([150, 200, 150], [220, 0, 220]),
        [LightImpact] = ([15], [100]),
        [MediumImpact] = ([30], [160]),
        [HeavyImpact] = ([50], [220]),
        [RigidImpact] = ([25], [190]),
        [SoftImpact] = ([40], [90]),
        [ExplosionImpact] = ([100, 50, 50], [255, 180, 80]),
        [GunShotImpact] = ([30, 60, 30], [150, 210, 120]),
        [HeartBeatImpact] = ([50, 50, 100], [150, 0, 150]),
        [WrongImpact] = ([30, 60, 50], [100, 0, 150]),
        [WrongSelection] = ([0, 10, 20, 40], [0, 30, 0, 50]),
        [FigureDrop] = ([0, 10], [0, 30]),
        [BoxComplete] = ([0, 100], [0, 80]),
    };

    protected IVibrator Vibrator => vibrator;
    protected bool CanPlay => IsAvailable && !IsMutedBySystem;

    public override void Initialize(bool initialState)
    {
        IsAvailable = HapticPlayerFactory.Holds(() =>
        {
            vibrator.Open();
            return vibrator.ApiLevel >= MinApiLevel;
        });
        Log.Warning($"[Haptic] WaveForm initialized = {IsAvailable}");
    }

    public override void Play(HapticType hapticType)
    {
        if (!CanPlay)
            return;
        if (hapticType is Click or DoubleClick)
            PlayTemplate(hapticType == Click ? ClickEffect : DoubleClickEffect);
        else if (!FALLBACK_PATTERNS.TryGetValue(hapticType, out var pattern))
            PlayOneShot(30, 150);
        else if (pattern is ([var milliseconds], [var amplitude]))
            PlayOneShot(milliseconds, amplitude);
        else
            Play(pattern.Timings, pattern.Amplitudes);
    }

    public override void Play(float amplitude, float frequency, float duration)
    {
        if (CanPlay)
            Play([ToMilliseconds(duration)], [Math.Max(1, ToAmplitude(amplitude))]);
    }

    public override void Play(long[] timings, int[] amplitudes) => Try(() => vibrator.Vibrate(timings, amplitudes));

    public override void PlayTemplate(int template) => Try(() => vibrator.VibratePredefined(template));

    public override void Stop() => Try(vibrator.Cancel);

    protected static int ToMilliseconds(float seconds) => Math.Clamp((int)(seconds * 1000), 1, 5000);

    protected static int ToAmplitude(float amplitude) => Math.Clamp((int)(amplitude * 255), 0, 255);

    /// <param name="warning">The start of the line that a failure logs. Without it, failures are silent.</param>
    protected static void Try(Action call, string? warning = null)
    {
        try
        {
            call();
        }
        catch (Exception ex)
        {
            if (warning != null)
                Log.Warning($"{warning}: {ex.Message}");
        }
    }

    /// <summary>Plays a kind of feedback that is a single pulse.</summary>
    protected virtual void PlayOneShot(long milliseconds, int amplitude) => Play([milliseconds], [amplitude]);
}

/// <summary>Prefers the effects of Samsung's own engine.</summary>
sealed class SamsungHapticPlayer(IVibrator vibrator) : WaveformHapticPlayer(vibrator)
{
    static readonly Dictionary<HapticType, int> SAMSUNG_EFFECT_MAP = new()
    {
        [Selection] = 6,
        [Success] = 13,
        [Warning] = 14,
        [Failure] = 15,
        [LightImpact] = 1,
        [MediumImpact] = 0,
        [HeavyImpact] = 2,
        [RigidImpact] = 10,
        [SoftImpact] = 7,
    };

    ISamsungHapticEngine? _engine;

    public override void Initialize(bool initialState)
    {
        base.Initialize(initialState);
        Try(() => _engine = Vibrator.OpenSamsungEngine(), "Samsung Haptic init failed");
        Log.Warning($"[Haptic] Samsung initialized = {IsAvailable}");
    }

    public override void Play(HapticType hapticType)
    {
        if (CanPlay && _engine != null && SAMSUNG_EFFECT_MAP.TryGetValue(hapticType, out var effect))
            Try(() => _engine.Play(effect), "Samsung haptic failed");
        else
            base.Play(hapticType);
    }

    public override void Play(float amplitude, float frequency, float duration)
    {
        if (CanPlay && _engine != null)
            Try(() => _engine.Vibrate(ToAmplitude(amplitude), ToMilliseconds(duration)));
        else
            base.Play(amplitude, frequency, duration);
    }

    public override void Stop()
    {
        if (_engine != null)
            Try(_engine.Stop);
        else
            base.Stop();
    }
}

/// <summary>Adjusts single pulses to the motors of Pixel phones.</summary>
sealed class PixelHapticPlayer(IVibrator vibrator) : WaveformHapticPlayer(vibrator)
{
    bool _isPixel6,
        _isPixel3;

    public override void Initialize(bool initialState)
    {
        base.Initialize(initialState);
        _isPixel6 = IsModel("Pixel 6") || IsModel("Pixel 7") || IsModel("Pixel 8");
        _isPixel3 = IsModel("Pixel 3");
        Log.Warning($"[Haptic] Pixel initialized = {IsAvailable}");
    }

    protected override void PlayOneShot(long milliseconds, int amplitude) =>
        base.PlayOneShot(
            _isPixel6 ? (long)(milliseconds * 0.9f) : milliseconds,
            _isPixel3 ? (int)(amplitude * 1.15f) : amplitude
        );

    bool IsModel(string name) => HapticPlayerFactory.Holds(() => Vibrator.Model.Contains(name));
}
