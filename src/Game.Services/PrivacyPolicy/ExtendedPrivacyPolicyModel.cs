using Game.Services.Campaigns;
using Game.Services.Kestrane;

namespace Game.Services.PrivacyPolicy;

/// <summary>Announces an updated privacy policy once to players who installed the game before a cut-off.</summary>
sealed class ExtendedPrivacyPolicyModel(
    Campaign campaign,
    ExtendedPrivacyPolicyConfig config,
    ExtendedPrivacyPolicyRecord record,
    IProfileManager profileManager,
    IActionQueue queue
) : ECModel<ExtendedPrivacyPolicyConfig, ExtendedPrivacyPolicyRecord>(campaign, config, record)
{
    ExtendedPrivacyPolicyWindowModel? _windowModel;
    bool _completeOnActivate;

    bool IsAlreadyShown =>
        profileManager.Get<ECProfile>().Get<ExtendedPrivacyPolicyProfile>()?.HasShownAny() ?? Record.IsShown;

    protected override Task<bool> OnInitialize()
    {
        _completeOnActivate = ShouldSkip();
        return Task.FromResult(true);
    }

    protected override void OnActivate()
    {
        if (_completeOnActivate)
            Complete(ContentStatus.Success);
    }

    protected override void OnDispose()
    {
        _windowModel?.Destroy();
        _windowModel = null;
    }

    bool ShouldSkip()
    {
        if (profileManager.Timestamp >= Config.InstallCutoffUnixTimestamp)
        {
            var cutoff = TimeMachine.SecondsToDateTime(Config.InstallCutoffUnixTimestamp);
            Log($"[PrivacyPolicy] Skip because user installed the game on or after {cutoff:yyyy-MM-dd}.");
        }
        else if (IsAlreadyShown)
            Log("[PrivacyPolicy] Skip because IsAlreadyShown");
        else
            return false;
        return true;
    }

    [EventHandler(GameStateEvent.CHANGED, priority: int.MinValue)]
    async Task Show()
    {
        if (ShouldSkip())
        {
            Complete(ContentStatus.Success);
            return;
        }
        if (!Config.WindowTemplate.IsReferenceValid())
        {
            Engine.Log.Error("[PrivacyPolicy] The window template is not configured. Showing is skipped.");
            return;
        }

        Log("[PrivacyPolicy] Execute privacy policy window.");
        _windowModel = new(Config.WindowTemplate!.AssetGUID, Config.PrivacyPolicyUrl, Config.ShowCloseButton);
        queue.Execute(
            WindowActionPriorities.WindowRuntimeDisplay,
            new WindowDisplayAction<ExtendedPrivacyPolicyWindowModel>(_windowModel)
        );
        await _windowModel.Completion;

        Log("[PrivacyPolicy] Privacy policy window completed.");
        // The window is closing. Disposal would otherwise cut its animation short.
        _windowModel = null;
        Record.MarkShown();
        Complete(ContentStatus.Success);
    }
}
