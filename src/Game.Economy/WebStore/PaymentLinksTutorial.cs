using Game.Economy.Bank;
using Game.Tutorials;
using Game.Tutorials.UI;
using Newtonsoft.Json;

namespace Game.Economy.WebStore;

sealed class PaymentLinksTutorialConfig : TutorialScriptConfig<PaymentLinksTutorial>
{
    [JsonProperty("_textHint")]
    public string TextHint { get; init; } = "";
}

/// <summary>Opens the shop and explains the switch between the two stores.</summary>
sealed class PaymentLinksTutorial(IBankManager bank, WindowManager windows, UITutorialLocker locker)
    : MetaTutorial<PaymentLinksTutorialConfig>
{
    bool _isLocking;

    protected override IEnumerable<TutorialStepData> GetSteps() => [new(PointAtSwitch, "Step1", Passive: true)];

    protected override void OnRun(CancellationToken ct)
    {
        _isLocking = bank.IsAvailable;
        if (_isLocking)
            locker.SetLock(LockMessage);
    }

    protected override void OnDisposed()
    {
        if (_isLocking)
            locker.Unlock();
    }

    async Task PointAtSwitch(CancellationToken ct)
    {
        if (!bank.IsUnlocked || !await OpenShop(ct))
            return;
        TrackStep("hard_payments_link_01");
        using var veil = ShowVeil(PaymentVariantsCheckbox.AnchorID);
        var shopClosed = Loop.Until(() => !windows.IsShowCompleted(nameof(BankWindow)), ct);
        await TextHintStep(
            Config.TextHint,
            [],
            TutorialNoticePlace.Top,
            Task.WhenAny(WaitVeilClick(ct), shopClosed).Unwrap()
        );
        TrackStep("hard_payments_link_02");
    }

    async Task<bool> OpenShop(CancellationToken ct)
    {
        if (windows.IsShowCompleted(nameof(BankWindow)))
            return true;
        await Loop.Until(() => !windows.IsAnyShown, ct);
        if (bank.Show("payment_links_tutorial", BankReason.None, BankOption.ShowClose) is not { } shop)
            return false;
        await shop.ShowCompletion.AsTask().WaitAsync(ct);
        return true;
    }
}
