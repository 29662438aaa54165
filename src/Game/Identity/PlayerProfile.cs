using Newtonsoft.Json;

namespace Game.Identity;

/// <summary>The player's name, avatar and frame.</summary>
[JsonPolymorph]
public sealed class PlayerProfile : ProfileRecord
{
    [JsonProperty("Nickname")]
    public string? Nickname
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the player chose the name.</summary>
    [JsonProperty("NicknameSet")]
    public bool NicknameSet
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether the player was asked for a name.</summary>
    [JsonProperty("NicknameRequested")]
    public bool NicknameRequested
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Avatar")]
    public ItemReference? Avatar
    {
        get;
        set => Set(ref field, value);
    }

    [JsonProperty("Frame")]
    public ItemReference? Frame
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The frame to return to when the VIP frame is taken away.</summary>
    [JsonProperty("PrevFrame")]
    public ItemReference? PrevFrame
    {
        get;
        set => Set(ref field, value);
    }
}
