namespace Core.Audio;

/// <summary>Plays music and sounds by reference. Assets load on demand, and failures are logged.</summary>
public interface IAudioManager
{
    /// <summary>The player's setting, stored in the profile.</summary>
    bool Music { get; set; }

    /// <inheritdoc cref="Music"/>
    bool Sound { get; set; }

    /// <summary>Temporarily silences music and sounds without changing the player's settings.</summary>
    bool Mute { get; set; }

    /// <summary>Loads sounds that stay through all game states until <see cref="Unregister"/>.</summary>
    Task Register(object key, IAudioConfig config, CancellationToken ct = default);
    void Unregister(object key);

    /// <summary>Activates the audio configurations of the current game state.</summary>
    Task LoadConfigs(IReadOnlyList<AssetReference> keys, CancellationToken ct = default);

    /// <summary>Releases unused assets and loads the missing ones.</summary>
    Task LoadAssets(CancellationToken ct = default);

    /// <summary>Plays the music of all active configurations.</summary>
    void PlayMusic();
    void StopMusic();
    void PlayMusic(AudioReference? reference, CancellationToken ct = default);
    void StopMusic(AudioReference? reference, CancellationToken ct = default);

    /// <summary>Plays a sound on every call, ignoring the asset's volume, pitch and fades.</summary>
    void PlayOneShot(AudioReference? reference, CancellationToken ct = default);

    /// <summary>Plays a sound unless it last started within the given fraction of its length or frames.</summary>
    void PlaySound(
        AudioReference? reference,
        CancellationToken ct = default,
        float percentClip = 0.3f,
        int frameCount = 2
    );
    void StopSound(AudioReference? reference, CancellationToken ct = default);
}
