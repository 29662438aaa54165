namespace Game.Services.Kestrane;

// Acknowledgements and clean-up requests.
public sealed partial class KestraneManager
{
    public KestraneProfile Profile => profileManager.Get<KestraneProfile>();

    /// <summary>Reports that a campaign has ended. Until the service confirms, every start reports it again.</summary>
    public async Task AcknowledgeCampaign(string campaignID)
    {
        var profile = Profile;
        profile.AcknowledgeCampaign(campaignID);
        var response = await Post("/acknowledge", TimedBody(("campaign", campaignID)));
        if (Report(response, "Campaign Acknowledge", campaignID))
            profile.ForgetCampaign(campaignID);
    }

    /// <summary>Reports that an AB test has ended. Until the service confirms, every start reports it again.</summary>
    public async Task AcknowledgeABTest(string abTestID)
    {
        var profile = Profile;
        profile.AcknowledgeABTest(abTestID);
        var response = await Post("/abtest/acknowledge", UserBody(("ab_test", abTestID)));
        if (Report(response, "AB Test Acknowledge", abTestID))
            profile.ForgetABTest(abTestID);
    }

    /// <summary>Empties the campaign lists without announcing it, and asks the service to reset them.</summary>
    public async Task<bool> CleanupCampaigns()
    {
        Manifest.LoadableCampaigns?.Clear();
        Manifest.ExtendedCampaigns?.Clear();
        Persist(Manifest);
        return Report(await Post("/cleanup", UserBody()), "Campaign Cleanup");
    }

    /// <summary>Empties the AB tests and parameters without announcing it, and asks the service to reset them.</summary>
    public async Task<bool> CleanupABTests()
    {
        Manifest.ABTests?.Clear();
        Manifest.Parameters?.RemoveAll();
        Persist(Manifest);
        return Report(await Post("/abtest/cleanup", UserBody()), "AB Test Cleanup");
    }

    public async Task<bool> Cleanup(bool deactivate)
    {
        if (deactivate)
            Deactivate();
        return await Task.WhenAll(CleanupCampaigns(), CleanupABTests()) is [true, true];
    }

    [EventHandler(ApplicationEventSignal.CLEANUP)]
    public void Cleanup() => Cleanup(deactivate: false).Forget();

    /// <summary>Logs the outcome of a request, with the ID or else the response, and returns whether it succeeded.</summary>
    static bool Report(Response? response, string action, string? id = null)
    {
        if (response?.Result == RequestResult.Success)
        {
            Log.Info($"[Kestrane] {action} success: {id ?? response.Text}");
            return true;
        }
        if (response != null)
            Log.Warning($"[Kestrane] {action} failure: {(id == null ? "" : $"{id} - ")}{response.Error}");
        return false;
    }

    void TryResolveCampaignAcknowledges()
    {
        foreach (var id in Profile.AcknowledgeCampaigns)
            AcknowledgeCampaign(id).Forget();
    }

    void TryResolveABTestAcknowledges()
    {
        foreach (var id in Profile.AcknowledgeABTests)
            AcknowledgeABTest(id).Forget();
    }
}
