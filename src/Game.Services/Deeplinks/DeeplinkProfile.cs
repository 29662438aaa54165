using Newtonsoft.Json;

namespace Game.Services.Deeplinks;

/// <summary>The ids of the link commands that may run only once and have run.</summary>
[JsonPolymorph]
sealed class DeeplinkProfile : ProfileRecord
{
    [JsonProperty("Commands"), JsonConverter(typeof(JsonConverterHashSet<int>))]
    HashSet<int> Commands { get; init; } = [];

    public bool Has(int id) => id != 0 && Commands.Contains(id);

    public void Add(int id)
    {
        if (id != 0 && Commands.Add(id))
            SetDirty();
    }
}
