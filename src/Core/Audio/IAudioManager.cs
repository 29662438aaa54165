namespace Core.Audio;

/// <summary>
/// Plays everything the game lets hear. Whoever wants a sound names it and goes on: loading and playing happen by themselves, and what
/// fails is written in the log.
/// </summary>
public interface IAudioManager
{
    /// <summary>The player's choice, kept in the profile.</summary>
    bool Music { get; set; }

    /// <inheritdoc cref="Music"/>
    bool Sound { get; set; }

    /// <summary>Silences both for a while, whatever the player chose.</summary>
    bool Mute { get; set; }

    /// <summary>Sounds that stay until <see cref="Unregister"/>, through all game states.</summary>
    Task Register(object key, IAudioConfig config, CancellationToken ct = default);
    void Unregister(object key);

    /// <summary>The sounds of the present game state.</summary>
    Task LoadConfigs(IReadOnlyList<AssetReference> keys, CancellationToken ct = default);

    /// <summary>Lets go what nobody uses any more and loads what is missing.</summary>
    Task LoadAssets(CancellationToken ct = default);

    /// <summary>All that the present configurations name.</summary>
    void PlayMusic();
    void StopMusic();
    void PlayMusic(AudioReference? reference, CancellationToken ct = default);
    void StopMusic(AudioReference? reference, CancellationToken ct = default);

    /// <summary>Every time it is asked for, without the asset's own volume, pitch and fades.</summary>
    void PlayOneShot(AudioReference? reference, CancellationToken ct = default);

    /// <summary>Not again while the last start is less than this part of the sound, or so few frames, ago.</summary>
    void PlaySound(
        AudioReference? reference,
        CancellationToken ct = default,
        float percentClip = 0.3f,
        int frameCount = 2
    );
    void StopSound(AudioReference? reference, CancellationToken ct = default);
}
