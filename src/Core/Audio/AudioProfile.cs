using Newtonsoft.Json;

namespace Core.Audio;

/// <summary>The player's saved music and sound switches.</summary>
[JsonPolymorph]
public sealed class AudioProfile : ProfileRecord
{
    [JsonProperty("Music")]
    public bool Music
    {
        get;
        set => Set(ref field, value);
    } = true;

    [JsonProperty("Sound")]
    public bool Sound
    {
        get;
        set => Set(ref field, value);
    } = true;

    public bool SetMusic(bool value) => Music = value;

    public bool SetSound(bool value) => Sound = value;
}
