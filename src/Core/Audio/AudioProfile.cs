using Newtonsoft.Json;

namespace Core.Audio;

/// <summary>The player's saved music and sound switches.</summary>
[JsonPolymorph]
public sealed class AudioProfile : ProfileRecord
{
    [JsonProperty("Music")]
    bool _music = true;

    [JsonProperty("Sound")]
    bool _sound = true;

    public bool Music
    {
        get => _music;
        set => Set(ref _music, value);
    }
    public bool Sound
    {
        get => _sound;
        set => Set(ref _sound, value);
    }
}
