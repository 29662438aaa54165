using System.Numerics;
using Engine.Graphics;

namespace Game.Adverts;

/// <summary>A button that plays an advert. It is dimmed while none is ready, and counts down a timeout.</summary>
public class AdvertPlacementView : Button
{
    public const string UnreadyNotice = "ads.rewarded.error";
    public const string TimeoutNotice = "ads.rewarded.cooldown";

    [Inject]
    readonly NoticeController _notices = null!;
    readonly CountdownChip _timeout = new(28)
    {
        Place = new(Vector2.One, Vector2.One, new(1, 0.5f), new(-12, 0), default),
    };

    public AdvertPlacementView(TextKey key = default, Action? clicked = null)
        : base(key, clicked, Theme.Gold)
    {
        Sign = Engine.Graphics.Sign.Film;
        Add(_timeout);
        _timeout.Timer.OnComplete(Refresh);
        Container.Add(new StateViewActivity(_timeout, nameof(AdvertStatus.Timeout)));
        Container.Add(
            new StateViewGraphicMaterial(this)
            {
                [nameof(AdvertStatus.Ready), nameof(AdvertStatus.Instant), nameof(AdvertStatus.Progress)] = Theme.Gold,
                Default = Theme.Steel,
            }
        );
    }

    public event Action<AdvertStatus>? OnStatusChanged;

    /// <summary>Receives the name of each <see cref="Status"/> as its state.</summary>
    public StateViewContainer Container { get; } = new();

    /// <summary>A badge that follows this button's placement.</summary>
    public AdvertBadge? Badge { get; init; }

    public IAdvertPlacement? Placement { get; private set; }
    public AdvertStatus Status { get; private set; }

    /// <summary>Binds a placement. Without one, the button is hidden.</summary>
    public void Initialize(IAdvertPlacement? placement)
    {
        Placement = placement;
        Object.IsActiveSelf = placement != null;
        Badge?.Initialize(placement?.ID);
        Refresh();
    }

    [EventHandler(TransactionEvent.COMPLETE), EventHandler(AdvertEvent.DISMISS), EventHandler(AdvertEvent.SUCCESS)]
    [EventHandler(AdvertEvent.DISPLAY_FAILURE), EventHandler(AdvertEvent.DISPLAY_SUCCESS)]
    [EventHandler(AdvertEvent.LOADING_FAILURE), EventHandler(AdvertEvent.LOADING_SUCCESS)]
    [EventHandler(AdvertEvent.DISPLAYED)]
    public void Refresh()
    {
        var status = AdvertStatus.Unready;
        Placement?.IsReady(out status);
        if (status == AdvertStatus.Timeout && Placement!.Timeout == 0)
            status = AdvertStatus.Unready;
        if (status == AdvertStatus.Timeout)
            _timeout.Timer.Countdown(Math.Abs(Placement!.Timeout), CountdownChip.Format);
        SetStatus(status);
    }

    public void SetStatus(AdvertStatus status)
    {
        Status = status;
        Container.State = status.ToString();
        OnStatusChanged?.Invoke(status);
    }

    /// <summary>Reports that the button is on screen.</summary>
    public void Display() => Placement?.Display(Status);

    public Task<AdvertResult> Watch() => Placement?.Watch() ?? Task.FromResult(AdvertResult.Failure);

    public void ShowUnreadyNotice() => _notices.Show(new TextNoticeModel(UnreadyNotice));

    public void ShowTimeoutNotice() => _notices.Show(new TextNoticeModel(TimeoutNotice));

    protected override void Enabled() => Refresh();

    /// <summary>Runs the button's action if an advert is ready, and otherwise says why not.</summary>
    protected override void Click()
    {
        Refresh();
        if (Status is AdvertStatus.Ready or AdvertStatus.Instant)
            base.Click();
        else if (Status == AdvertStatus.Timeout)
            ShowTimeoutNotice();
        else if (Status != AdvertStatus.Progress)
            ShowUnreadyNotice();
    }
}
