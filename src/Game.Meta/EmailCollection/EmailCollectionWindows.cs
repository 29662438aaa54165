using Engine.Graphics;
using Game.Art;
using Game.Meta.Gifts;
using Game.Meta.LiveOps;

namespace Game.Meta.EmailCollection;

sealed class EmailCollectionMainWindowModel : WindowModel
{
    public bool IsConsent { get; set; }
}

/// <summary>
/// Takes the player's address and consent, and registers them. It cannot be closed during the request.
/// </summary>
sealed class EmailCollectionMainWindow : Window<EmailCollectionMainWindowModel>
{
    readonly TextField _input = new("email.main.hint", EmailValidator.CharacterLimit)
    {
        Validator = EmailValidator.Validate,
        Grow = 1,
    };
    readonly Inlay _rewards = new() { Pack = Align.Center, Gap = 36 };
    readonly Toggle _consent = new();
    readonly Badge _inputMark = CreateMark(),
        _consentMark = CreateMark();
    readonly Label _consentText = new("email.main.consent")
    {
        Style = new(34, false),
        Side = Side.Start,
        Grow = 1,
    };

    [Inject]
    readonly EmailCollectionManager _manager = null!;

    [Inject]
    readonly PostOfficeClient _client = null!;

    [Inject]
    readonly NoticeController _notices = null!;

    [Inject]
    readonly IConsentManager _consentManager = null!;

    Button _submit = null!;
    Button _privacy = null!;

    public bool IsRequesting { get; private set; }

    static Badge CreateMark() =>
        new(TextKey.Literal("!"))
        {
            IgnoresLayout = true,
            IgnoresPointer = true,
            Place = Place.At(1, 1, x: 14, y: 14),
        };

    protected override UIContainer Build()
    {
        _input.Left = OnEditEnd;
        _input.Submitted = OnSubmit;
        _consent.Changed = OnConsentClick;
        _submit = EventFrame.GoButton("email.main.submit", OnSubmit);
        _privacy = new("email.main.privacy", () => _consentManager.ShowPrivacy(), Theme.Steel)
        {
            Text = TextKind.Body,
            FixedSize = new(560, 90),
        };
        return new HeroFrame(
            GiftArt.Post,
            "email.main.header",
            GiftArt.Hero(GiftArt.Letter),
            CastArt.Whole(Critter.Penguin, Stance.Wave)
        )
        {
            new Label("email.main.desc"),
            _rewards,
            new Row { _input, _inputMark },
            new Row { _consent, _consentText, _consentMark },
            new Wrap { _privacy, _submit },
        };
    }

    protected override Task ShowInitiation(CancellationToken ct)
    {
        GiftCard.Fill(_rewards, _manager.GetSegment()?.Reward ?? [], 120);
        _rewards.Object.IsActiveSelf = _rewards.Elements.Any();
        _privacy.Object.IsActiveSelf = _consentManager.HasLegalPages;
        _input.Value = "";
        _consent.IsOn = Model.IsConsent;
        Highlight(isAddressValid: true, hasConsent: true);
        SetRequesting(false);
        return base.ShowInitiation(ct);
    }

    protected override void ClosedByUser()
    {
        if (!IsRequesting)
            Close();
    }

    void OnConsentClick(bool isOn)
    {
        Model.IsConsent = isOn;
        if (isOn)
            _consentMark.Alpha = 0;
    }

    void OnEditEnd()
    {
        if (Model == null)
            return;
        _input.Value = _input.Value.Trim();
        CheckValidity(showNotice: false);
    }

    void OnSubmit()
    {
        if (IsRequesting)
            return;
        var isValid = CheckValidity(showNotice: true);
        if (!Device.IsNetworkReachable)
            _manager.ShowNoInternetAlert();
        else if (isValid)
            Submit(_input.Value).Forget();
    }

    bool CheckValidity(bool showNotice)
    {
        var isValid = EmailValidator.IsValidEmail(_input.Value);
        Highlight(isValid, Model.IsConsent);
        if (showNotice && isValid != Model.IsConsent)
            _notices.Show(
                new TextNoticeModel(isValid ? "email.main.error.consent" : "email.main.error.email")
                {
                    Position = new(0, 400),
                }
            );
        return isValid && Model.IsConsent;
    }

    void Highlight(bool isAddressValid, bool hasConsent)
    {
        _inputMark.Alpha = isAddressValid ? 0 : 1;
        _consentMark.Alpha = hasConsent ? 0 : 1;
    }

    void SetRequesting(bool isRequesting)
    {
        IsRequesting = isRequesting;
        _submit.IsInteractable = !isRequesting;
        _submit.Set(isRequesting ? "email.main.sending" : "email.main.submit");
    }

    async Task Submit(string email)
    {
        SetRequesting(true);
        var status = await Register(email);
        if (_manager.CancellationToken.IsCancellationRequested)
        {
            await _manager.ShowErrorWindowAfterSwitch();
            return;
        }
        SetRequesting(false);
        if (status == EmailStatus.NEW)
        {
            _manager.OnSubmitted(email);
            _manager.ShowSuccessWindow();
            Close();
        }
        else if (status is EmailStatus.CONFIRMED or EmailStatus.SENT or EmailStatus.ALREADY_REGISTERED)
            _manager.ShowDuplicateWindow();
        else
            _manager.ShowErrorWindow();
    }

    async Task<EmailStatus?> Register(string email)
    {
        try
        {
            return (await _client.RegisterEmailRequest(email, _manager.CancellationToken))?.Status;
        }
        catch (Exception ex)
        {
            Log.Warning($"{EmailCollectionManager.Tag} Request failure - {ex.Message}");
            return null;
        }
    }
}

sealed class EmailCollectionSuccessWindowModel : WindowModel;

sealed class EmailCollectionSuccessWindow : Window<EmailCollectionSuccessWindowModel>
{
    protected override UIContainer Build() =>
        new HeroFrame(
            GiftArt.Post,
            "email.success.header",
            GiftArt.Hero(GiftArt.Letter),
            CastArt.Whole(Critter.Penguin, Stance.Cheer)
        )
        {
            new Label("email.success.desc"),
            new Wrap { EventFrame.GoButton("event.continue", Close) },
        };
}
