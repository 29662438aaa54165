using Newtonsoft.Json;

namespace Core.Tests.Data;

/// <summary>A record that has a backup and nested records.</summary>
[JsonPolymorph]
sealed class Purse : ProfileRecord
{
    [JsonProperty("Coins")]
    int _coins;

    [JsonProperty("Pockets")]
    public List<Pocket> Pockets { get; private set; } = [];

    public int Coins
    {
        get => _coins;
        set => Set(ref _coins, value);
    }
}

sealed class Pocket : ProfileRecord
{
    [JsonProperty("Keys")]
    int _keys;

    public int Keys
    {
        get => _keys;
        set => Set(ref _keys, value);
    }
}

[JsonPolymorph]
sealed class Progress : ProfileRecord, IProfileParameterProvider
{
    [JsonProperty("Level")]
    int _level;

    public int Level
    {
        get => _level;
        set => Set(ref _level, value);
    }

    public IEnumerable<(string Name, object? Value)> Parameters => [("level", Level), ("rank", null), ("title", "")];
}

sealed class FirstCoins : IProfileInitializer
{
    [Inject]
    readonly IProfileManager _profile = null!;

    public Type Record => typeof(Purse);

    public void Initialize() => _profile.Get<Purse>().Coins = 100;
}
