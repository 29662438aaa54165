namespace Core.Haptics;

/// <inheritdoc cref="IHapticManager"/>
public sealed partial class HapticManager(IProfileManager profile) : IHapticManager
{
    const string SETTINGS = "haptic";

    [Inject]
    readonly IHapticPlayer _player = null!;

    public bool IsAvailable => _player.IsAvailable && _player.CanVibrate;
    public bool Enabled
    {
        get => IsAvailable && IsEnabled;
        set => profile.Get<StorageProfile>().Set(SETTINGS, value);
    }

    bool IsEnabled => profile.Get<StorageProfile>().GetBool(SETTINGS, true);
    bool CanPlay => Enabled && !_player.IsMutedBySystem;

    public void Play(HapticType hapticType)
    {
        if (CanPlay)
            _player.Play(hapticType);
    }

    public void Play(float amplitude, float frequency, float duration)
    {
        if (CanPlay)
            _player.Play(amplitude, frequency, duration);
    }

    public void Stop() => _player.Stop();

    public void ActivateHaptic() => _player.Activate();

    [EventHandler(ProfileEventSignal.LOADED)]
    void Initialize() => _player.Initialize(IsEnabled);
}
