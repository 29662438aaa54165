namespace Core.Audio;

/// <summary>Plays what the configurations of the present game state name.</summary>
public interface IAudioManager
{
    Task LoadConfigs(IReadOnlyList<AssetReference> keys, CancellationToken ct = default);
    Task LoadAssets(CancellationToken ct = default);
    void PlayMusic();
    void StopMusic();
}
