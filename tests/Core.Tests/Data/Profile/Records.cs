/*
 * Sample records for profile tests, in which Purse nests Pocket records in a list and Progress
 * also supplies named parameters. FirstCoins names Purse as its record and, when initialized,
 * seeds it with 100 coins through the injected profile manager.
 */
using Newtonsoft.Json;

namespace Core.Tests.Data;

/// <summary>A record that has a backup and nested records.</summary>
[JsonPolymorph]
sealed class Purse : ProfileRecord
{
    [JsonProperty("Pockets")]
    public List<Pocket> Pockets { get; private set; } = [];

    [JsonProperty("Coins")]
    public int Coins
    {
        get;
        set => Set(ref field, value);
    }
}

sealed class Pocket : ProfileRecord
{
    [JsonProperty("Keys")]
    public int Keys
    {
        get;
        set => Set(ref field, value);
    }
}

[JsonPolymorph]
sealed class Progress : ProfileRecord, IProfileParameterProvider
{
    [JsonProperty("Level")]
    public int Level
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>
    /// Offers a number, a null and an empty string, so code that reads parameters meets all three.
    /// </summary>
    public IEnumerable<(string Name, object? Value)> Parameters => [("level", Level), ("rank", null), ("title", "")];
}

sealed class FirstCoins : IProfileInitializer
{
    [Inject]
    readonly IProfileManager _profile = null!;

    public Type Record => typeof(Purse);

    public void Initialize() => _profile.Get<Purse>().Coins = 100;
}
