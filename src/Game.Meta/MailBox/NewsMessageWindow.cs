using Engine.Graphics;
using Game.Art;
using Game.Meta.Gifts;
using Game.Meta.LiveOps;
using Game.Services.Campaigns;

namespace Game.Meta.MailBox;

sealed class NewsMessageWindowModel(LoadableNewsMessageModel messageModel, string? template = null)
    : WindowModel(template)
{
    public LoadableNewsMessageModel MessageModel => messageModel;
}

/// <summary>Shows one message, marks it as seen, and offers the action of its kind.</summary>
sealed class NewsMessageWindow : Window<NewsMessageWindowModel>
{
    readonly Label _description = new();
    readonly Inlay _rewards = new() { Pack = Align.Center, Gap = 36 };

    [Inject]
    readonly MailBoxManager _mailBox = null!;

    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    [Inject]
    readonly AssetRegistry _assets = null!;

    [Inject]
    readonly StoreConfig _store = null!;

    [Inject]
    readonly IPlatform _platform = null!;

    Button _button = null!;
    Button _dismiss = null!;
    Action _action = null!;

    LoadableNewsMessageModel Message => Model.MessageModel;

    /// <summary>Returns the picture at an address, or a letter if there is none.</summary>
    public static Sprite LoadArt(AssetRegistry assets, string? address) =>
        assets.Find(address)?.Type == typeof(Sprite) ? assets.Load<Sprite>(address!) : GiftArt.Hero(GiftArt.Letter);

    protected override UIContainer Build()
    {
        _button = EventFrame.GoButton("button.ok", OnButtonClick);
        _dismiss = new("button.ok", OnDismissClick, Theme.Steel);
        return new HeroFrame(GiftArt.Post, default, host: CastArt.Whole(Critter.Penguin, Stance.Cheer))
        {
            _description,
            _rewards,
            new Wrap { _dismiss, _button },
        };
    }

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        await base.ShowInitiation(ct);
        var config = Message.NewsMessageConfig;
        var frame = (HeroFrame)Container;
        frame.Ribbon.Title.Set(config.TitleTextKey);
        frame.Hero.Sprite = LoadArt(_assets, config.MainArt);
        _description.Set(config.DescriptionTextKey);
        GiftCard.Fill(_rewards, config.Reward.Packs, 140);
        _rewards.Object.IsActiveSelf = Message.HasRewards;
        _rewards.Alpha = Message.HasUnclaimedRewards ? 1 : 0.45f;
        Message.MarkSeen();
        Dispatch(MailBoxEvent.UPDATE);
        var (text, action) = ChooseAction(config.Type);
        _button.Set(text);
        _action = action;

        // Only OK completes a special message. One with a reward is completed by its claim instead.
        _dismiss.Object.IsActiveSelf = config.AutoOpen && action != OnOkButtonClicked && !Message.HasUnclaimedRewards;
    }

    (string Text, Action Action) ChooseAction(NewsType type) =>
        type switch
        {
            NewsType.Direct => ("mailbox.open", OnGoToLink),
            NewsType.Event => ("mailbox.open", OnGoToEvent),
            NewsType.Update when _store.HasStorePage => ("mailbox.store", OnGoToStore),
            NewsType.Reward when Message.HasUnclaimedRewards => ("gift.claim", OnClaimReward),
            _ => ("button.ok", OnOkButtonClicked),
        };

    void OnButtonClick()
    {
        _action();
        Close();
    }

    void OnDismissClick()
    {
        OnOkButtonClicked();
        Close();
    }

    void OnGoToLink()
    {
        // The address comes from a server, and the system would also open files and programs.
        var link = Message.NewsMessageConfig.LinkURL;
        if (Uri.TryCreate(link, UriKind.Absolute, out var uri) && uri.Scheme is "https" or "http")
            _platform.OpenUrl(link);
        else
            Log.Warning($"[MailBox] {Message.ID} does not link to a web page: {link}");
    }

    void OnGoToEvent()
    {
        _mailBox.GoToLinkedEvent(Message.NewsMessageConfig.ReferencedEventId);
        Dispatch(MailBoxEvent.GO_TO_LINK);
    }

    void OnGoToStore() => _platform.OpenUrl(_store.GetStoreURL());

    void OnClaimReward()
    {
        Message.TryClaimReward(new PositionTransactionContext(_rewards.Object.WorldPosition()));
        Dispatch(MailBoxEvent.UPDATE);
    }

    void OnOkButtonClicked()
    {
        if (!Message.NewsMessageConfig.AutoOpen)
            return;
        Message.Complete(ContentStatus.Success);
        Dispatch(MailBoxEvent.COMPLETED);
    }

    void Dispatch(string type) => _dispatcher.Dispatch(new MailBoxEvent(type, Message));
}
