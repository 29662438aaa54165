using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace Game.Testing;

/// <summary>Plays nothing.</summary>
sealed class SilentAudio : IAudioManager
{
    public bool Music { get; set; }
    public bool Sound { get; set; }
    public bool Mute { get; set; }

    public Task Register(object key, IAudioConfig config, CancellationToken ct = default) => Task.CompletedTask;

    public void Unregister(object key) { }

    public Task LoadConfigs(IReadOnlyList<AssetReference> keys, CancellationToken ct = default) => Task.CompletedTask;

    public Task LoadAssets(CancellationToken ct = default) => Task.CompletedTask;

    public void PlayMusic() { }

    public void StopMusic() { }

    public void PlayMusic(AudioReference? reference, CancellationToken ct = default) { }

    public void StopMusic(AudioReference? reference, CancellationToken ct = default) { }

    public void PlayOneShot(AudioReference? reference, CancellationToken ct = default) { }

    public void PlaySound(
        AudioReference? reference,
        CancellationToken ct = default,
        float percentClip = 0.3f,
        int frameCount = 2
    ) { }

    public void StopSound(AudioReference? reference, CancellationToken ct = default) { }
}

/// <summary>A device that cannot vibrate.</summary>
sealed class SilentHaptics : IHapticManager
{
    public bool IsAvailable => false;
    public bool Enabled { get; set; }

    public void Play(HapticType hapticType) { }

    public void Play(float amplitude, float frequency, float duration) { }

    public void Stop() { }

    public void ActivateHaptic() { }
}

/// <summary>A server that replaces no configuration.</summary>
sealed class SilentServer : IRemoteParameters
{
    public bool TryGetParameter(string key, [NotNullWhen(true)] out JToken? value)
    {
        value = null;
        return false;
    }
}
