using Game.Services.Social;

namespace Game.Services.Support;

/// <summary>Opens customer support with the data that identifies the player, and watches for replies.</summary>
[Setup(Grant = [SetupID.Zendesk], Dependency = [SetupID.Profile, SetupID.GDPR])]
sealed class ZendeskManager(
    ISupportDesk desk,
    ZendeskConfig config,
    EventDispatcher dispatcher,
    RequirementChecker checker,
    IProfileManager profiles,
    ILocalizationManager localization,
    WindowManager windows,
    INicknameProvider player
) : IZendeskManager, ISetupable
{
    const string GameTag = "plimvo";
    const long NewbieSeconds = 30 * TimeMachine.DAY_IN_S;

    const string AppCodeField = "360000190617";
    const string PlatformField = "360000194517";
    const string VendorIdField = "360000207258";
    const string UserIdField = "360010150217";
    const string NicknameField = "360013730618";
    const string AdjustIdField = "15594829956241";
    const string AdvertIdField = "360010150517";
    const string FacebookIdField = "360014134138";

    bool _initialized;
    bool _hasNewSupportMessages;

    public bool IsAvailable => desk.IsAvailable;

    static string Platform => Device.Platform.ToLowerInvariant();

    public static void Install(DependencyContainer project)
    {
        project.Bind(project.Get<Content>().LoadConfig<ZendeskConfig>());
        project.BindIfUnbound<ISupportDesk, BrowserSupportDesk>();
        project.BindSetup<ZendeskManager>();
    }

    public async Task<bool> Setup()
    {
        _initialized = desk.IsAvailable && await desk.Initialize(new(config.ChannelKey, GetZendeskLanguage()));
        return _initialized;
    }

    public void CreateTicket() => Open(desk.ShowConversation).Forget();

    public void OpenHelp() => Open(desk.ShowHome).Forget();

    public bool HasNewSupportMessages() => _hasNewSupportMessages;

    [EventHandler(GameStateEvent.CHANGE)]
    async Task CheckUpdates()
    {
        if (!_initialized || _hasNewSupportMessages)
            return;
        var count = await desk.GetUnreadMessageCount();
        Log.Info($"[Zendesk] Check updates - {count != null} => {count ?? 0}");
        if (count is not > 0 || _hasNewSupportMessages)
            return;
        _hasNewSupportMessages = true;
        dispatcher.Dispatch(new SignalEvent(ZendeskEventSignal.REQUEST_UPDATE));
    }

    async Task Open(Func<Task> screen)
    {
        if (!_initialized || !Device.IsNetworkReachable)
        {
            windows.Show(AlertWindowModel.NoConnection());
            return;
        }
        desk.SetConversationTags([.. GetTags()]);
        await desk.SetConversationFields(GetCustomFields());
        _hasNewSupportMessages = false;
        await screen();
    }

    SupportLanguage GetZendeskLanguage() =>
        localization.Locale switch
        {
            Locale.JA => SupportLanguage.Japanese,
            Locale.KO => SupportLanguage.Korean,
            Locale.ZH => SupportLanguage.ChineseSimplified,
            _ => SupportLanguage.English,
        };

    IEnumerable<string> GetTags()
    {
        yield return Platform;
        yield return Device.Version;
        yield return localization.Locale.ToString();
        if (GetPaymentsTag() is { } payments)
            yield return payments;
        yield return GameTag;
        if (TimeMachine.NowUnixSeconds() - profiles.Timestamp < NewbieSeconds)
            yield return "newbie";
    }

    string? GetPaymentsTag() =>
        (
            config.PaymentsSegments.Find(segment => checker.Check(segment.Requirements))
            ?? config.PaymentsSegments.LastOrDefault()
        )?.Tag;

    Properties GetCustomFields()
    {
        var fields = new Properties
        {
            { AppCodeField, config.AppCode },
            { PlatformField, Platform },
            { VendorIdField, Device.VendorID },
            { UserIdField, profiles.UserID },
            { NicknameField, player.Nickname },
        };
        AddIfKnown(AdjustIdField, profiles.Get<AdjustProfile>().AdjustID);
        AddIfKnown(AdvertIdField, profiles.Get<AdjustProfile>().AdvertID);
        AddIfKnown(FacebookIdField, profiles.Get<FacebookProfile>().SocialID);
        Log.Info(
            $"[Zendesk] zendesk_fields: {string.Join(", ", fields.Select(field => $"{field.Key}={field.Value}"))}"
        );
        return fields;

        void AddIfKnown(string id, string? value)
        {
            if (!string.IsNullOrEmpty(value))
                fields.Add(id, value);
        }
    }
}
