using Engine.Graphics;
using Game.Art;
using Game.Meta.Gifts;
using Game.Meta.LiveOps;

namespace Game.Meta.RateUs;

sealed class RateUsWindowModel(string source) : WindowModel
{
    public string Source => source;
}

sealed class RateUsWindow : Window<RateUsWindowModel>
{
    [Inject]
    readonly RateUsManager _manager = null!;

    [Inject]
    readonly RateUsTracker _tracker = null!;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly IProfileManager _profiles = null!;

    [Inject]
    readonly IZendeskManager _support = null!;

    bool _rating;

    protected override UIContainer Build() =>
        new HeroFrame(
            GiftArt.Surprise,
            "rateus.header",
            GiftArt.Hero(GiftArt.Stars),
            CastArt.Whole(Critter.Cat, Stance.Wave)
        )
        {
            new Label("rateus.text"),
            new Wrap
            {
                new Button("rateus.later", Later, Theme.Steel),
                new Button("rateus.rate", () => Rate().Forget()),
            },
        };

    protected override Task ShowCompletion(CancellationToken ct)
    {
        _rating = false;
        _profiles.Get<RateUsProfile>().RecordShow();
        _tracker.Track("rate_us_show", Model.Source);
        return base.ShowCompletion(ct);
    }

    protected override void OnVeilClick() { }

    protected override void OnCloseClick()
    {
        _tracker.Track("rate_us_hide", Model.Source);
        if (_support.IsAvailable)
            _windows.Show(new TechSupportWindowModel(Model.Source));
        Close();
    }

    void Later()
    {
        _tracker.Track("rate_us_skip", Model.Source);
        OnCloseClick();
    }

    async Task Rate()
    {
        if (_rating)
            return;
        if (!Device.IsNetworkReachable)
        {
            _windows.Show(AlertWindowModel.NoConnection());
            return;
        }
        var model = Model;
        _rating = true;
        _tracker.Track("rate_us_rate", model.Source);
        _tracker.ReviewSubmitted(model.Source);
        _profiles.Get<RateUsProfile>().SetRated();
        await _manager.RequestAndroidReview();
        if (!model.IsDestroyed)
            Close();
    }
}

sealed class TechSupportWindowModel(string source) : WindowModel
{
    public string Source => source;
}

/// <summary>Offers a conversation with support to a player who did not want to rate.</summary>
sealed class TechSupportWindow : Window<TechSupportWindowModel>
{
    [Inject]
    readonly RateUsTracker _tracker = null!;

    [Inject]
    readonly IZendeskManager _support = null!;

    protected override UIContainer Build() =>
        new HeroFrame(
            GiftArt.Post,
            "rateus.support.header",
            GiftArt.Hero(GiftArt.Letter),
            CastArt.Whole(Critter.Robot, Stance.Wave)
        )
        {
            new Label("rateus.support.text"),
            new Wrap { new Button("rateus.support.write", ConnectToSupport) },
        };

    protected override Task ShowCompletion(CancellationToken ct)
    {
        _tracker.Track("rate_us_support_show", Model.Source);
        return base.ShowCompletion(ct);
    }

    void ConnectToSupport()
    {
        _support.CreateTicket();
        _tracker.Track("rate_us_support_chat", Model.Source);
        Close();
    }
}
