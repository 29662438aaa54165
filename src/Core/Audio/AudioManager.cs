namespace Core.Audio;

/// <inheritdoc cref="IAudioManager"/>
[Setup(Grant = [SetupID.Audio], Dependency = [SetupID.Profile])]
public sealed class AudioManager(AudioController controller, AssetRegistry registry, IPlatform platform)
    : IAudioManager,
        ISetupable,
        IGameStateContainer
{
    const float Volume = 1;

    readonly Dictionary<object, IAudioConfig> _configs = [];
    readonly Dictionary<AudioReference, Task<AudioAsset?>> _assets = [];

    /// <summary>The sounds whose failure has been logged, so that retries do not flood the log.</summary>
    readonly HashSet<AudioReference> _reported = [];

    [Inject]
    readonly IProfileManager _profile = null!;
    bool _music = true,
        _sound = true;

    public bool Music
    {
        get => _music;
        set
        {
            _profile.Get<AudioProfile>().Music = value;
            _music = value;
            controller.SetMusicMute(!value);
        }
    }

    public bool Sound
    {
        get => _sound;
        set
        {
            _profile.Get<AudioProfile>().Sound = value;
            _sound = value;
            controller.SetSoundMute(!value);
        }
    }

    public bool Mute
    {
        get;
        set
        {
            field = value;
            controller.SetMusicMute(value || !_music);
            controller.SetSoundMute(value || !_sound);
        }
    }

    public Task<bool> Setup()
    {
        ReadSettings();
        return Task.FromResult(true);
    }

    [EventHandler(ApplicationEventSignal.RESTART)]
    void ReadSettings()
    {
        var profile = _profile.Get<AudioProfile>();
        _music = profile.Music;
        _sound = profile.Sound;
        Mute = false;
    }

    public Task Register(object key, IAudioConfig config, CancellationToken ct = default)
    {
        if (_configs.GetValueOrDefault(key) is not { Active: true })
        {
            // An unregistered configuration stays listed until the next load. Its sounds may have been updated.
            foreach (var reference in _configs.GetValueOrDefault(key)?.Assets.Where(r => !IsPlaying(r)) ?? [])
                _assets.Remove(reference);
            _configs[key] = config;
            config.Global = config.Active = true;
        }
        return Load(config.Assets, ct);
    }

    public void Unregister(object key)
    {
        if (_configs.TryGetValue(key, out var config))
            config.Active = false;
    }

    public Task LoadConfigs(IReadOnlyList<AssetReference> keys, CancellationToken ct = default)
    {
        foreach (var key in keys)
        {
            try
            {
                if (!_configs.TryGetValue(key, out var config))
                    _configs[key] = config = registry.Load<AudioConfig>(key.AssetGUID ?? "");
                config.Active = true;
            }
            catch (Exception ex)
            {
                JsonFailure.LogRefusal($"[Audio] {key}", ex);
            }
        }
        return Task.CompletedTask;
    }

    public Task LoadAssets(CancellationToken ct = default)
    {
        var used = _configs.Values.Where(config => config.Active).SelectMany(config => config.Assets).ToHashSet();
        foreach (var (key, config) in _configs.Where(pair => !pair.Value.Active).ToArray())
        {
            var unused = config.Assets.Except(used).ToArray();
            if (unused.Any(IsPlaying))
                continue; // Still fading out and may be needed again; the next load releases it.
            foreach (var reference in unused)
                _assets.Remove(reference);
            _configs.Remove(key);
        }
        return Load(used, ct);
    }

    /// <summary>Deactivates the state's configurations. Their assets stay until the next state has loaded.</summary>
    public void Clear()
    {
        foreach (var config in _configs.Values)
            config.Active &= config.Global;
    }

    public void PlayMusic()
    {
        foreach (
            var music in _configs.Values.Where(config => config.Active).SelectMany(config => config.Musics).ToArray()
        )
            PlayMusic(music);
    }

    public void StopMusic()
    {
        foreach (var music in _configs.Values.SelectMany(config => config.Musics).ToArray())
            StopMusic(music);
    }

    public void PlayMusic(AudioReference? reference, CancellationToken ct = default) =>
        With(reference, ct, asset => controller.PlayMusic(asset, Volume, ct)).Forget();

    public void StopMusic(AudioReference? reference, CancellationToken ct = default) =>
        controller.StopMusic(Loaded(reference), Volume, ct).Forget();

    public void PlayOneShot(AudioReference? reference, CancellationToken ct = default) =>
        With(reference, ct, asset =>
            {
                controller.PlayOneShot(asset, Volume);
                return Task.CompletedTask;
            })
            .Forget();

    public void PlaySound(
        AudioReference? reference,
        CancellationToken ct = default,
        float percentClip = 0.3f,
        int frameCount = 2
    ) => With(reference, ct, asset => controller.PlaySound(asset, Volume, percentClip, frameCount, ct)).Forget();

    public void StopSound(AudioReference? reference, CancellationToken ct = default) =>
        controller.StopSound(Loaded(reference));

    async Task With(AudioReference? reference, CancellationToken ct, Func<AudioAsset, Task> play)
    {
        if (await Load(reference).WaitAsync(ct) is { } asset)
            await play(asset);
    }

    Task Load(IEnumerable<AudioReference> references, CancellationToken ct) =>
        Task.WhenAll(references.Select(Load)).WaitAsync(ct);

    Task<AudioAsset?> Load(AudioReference? reference)
    {
        if (!reference.IsReferenceValid())
            return Task.FromResult<AudioAsset?>(null);
        // A load that failed is tried again.
        if (_assets.TryGetValue(reference!, out var known) && known is not { IsCompleted: true, Result: null })
            return known;
        return _assets[reference!] = Read(reference!);
    }

    /// <summary>Loads an asset. Logs an error and returns <c>null</c> if that fails.</summary>
    async Task<AudioAsset?> Read(AudioReference reference)
    {
        try
        {
            return await platform.Background(() => registry.Load<AudioAsset>(reference.AssetGUID!));
        }
        catch (Exception ex)
        {
            if (_reported.Add(reference))
                JsonFailure.LogRefusal($"[Audio] {reference}", ex);
            return null;
        }
    }

    AudioAsset? Loaded(AudioReference? reference) =>
        reference.IsReferenceValid() && _assets.TryGetValue(reference!, out var asset) && asset.IsCompleted
            ? asset.Result
            : null;

    bool IsPlaying(AudioReference reference) => Loaded(reference) is { } asset && controller.IsPlaying(asset);
}
