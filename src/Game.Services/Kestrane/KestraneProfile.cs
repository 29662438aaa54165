using Newtonsoft.Json;

namespace Game.Services.Kestrane;

/// <summary>The acknowledgements that the manifest service has not confirmed yet.</summary>
[JsonPolymorph]
public sealed class KestraneProfile : ProfileRecord
{
    [JsonProperty("AcknowledgeCampaigns")]
    readonly List<string> _acknowledgeCampaigns = [];

    [JsonProperty("AcknowledgeABTests")]
    readonly List<string> _acknowledgeABTests = [];

    public IReadOnlyList<string> AcknowledgeCampaigns => [.. _acknowledgeCampaigns];
    public IReadOnlyList<string> AcknowledgeABTests => [.. _acknowledgeABTests];

    public void AcknowledgeCampaign(string campaignID) => Add(_acknowledgeCampaigns, campaignID);

    public void ForgetCampaign(string campaignID) => Remove(_acknowledgeCampaigns, campaignID);

    public void AcknowledgeABTest(string abTestID) => Add(_acknowledgeABTests, abTestID);

    public void ForgetABTest(string abTestID) => Remove(_acknowledgeABTests, abTestID);

    void Add(List<string> ids, string id)
    {
        if (ids.Contains(id))
            return;
        ids.Add(id);
        SetDirty();
    }

    void Remove(List<string> ids, string id)
    {
        if (ids.Remove(id))
            SetDirty();
    }
}
