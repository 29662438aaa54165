using System.Numerics;
using Engine.Graphics;

namespace Core.Items;

/// <summary>
/// Shows the items whose unlimited use is running, one at a time, and hides itself when there are none. A click lists
/// them all in a tooltip.
/// </summary>
/// <param name="items">The candidates, in display order.</param>
public sealed class TemporaryItemsWidget(params IReadOnlyList<ItemReference> items) : UIBase
{
    public const string Top = "top",
        Bottom = "bottom";

    const string TooltipKey = "main.hud.btn.play.tricktooltip";
    const float TooltipWidth = 600,
        AppearSeconds = 0.3f,
        DisappearSeconds = 0.25f;

    [Inject]
    readonly ItemManager _itemManager = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly Loop _loop = null!;

    readonly Pill _root = new();
    readonly TemporaryItemSubWidget[] _subWidgets = [new(), new()];
    List<ItemReference> _activeItems = [];
    int _visibleItemIndex = -1;

    /// <summary>Incremented to abandon a switch that is still waiting.</summary>
    int _switchVersion;
    float _delaySwitch;

    /// <summary>Whether the widget is shown, or <c>null</c> before the first refresh, which is not animated.</summary>
    bool? _isWidgetVisible;
    TooltipModel? _lastTooltip;

    /// <summary>Seconds for which each of several items is shown.</summary>
    public float DelaySwitchSubWidget { get; init; } = 3;

    /// <summary>
    /// Receives <see cref="Top"/> while the widget is shown and <see cref="Bottom"/> otherwise, so that its neighbors
    /// can make room.
    /// </summary>
    public StateViewContainer? TopStateViewContainer { get; init; }

    /// <summary>The item on display, or <c>null</c>.</summary>
    public ItemReference? VisibleItem => Visible?.Reference;

    TemporaryItemSubWidget? Visible =>
        _visibleItemIndex < 0 ? null : _subWidgets[_visibleItemIndex % _subWidgets.Length];
    bool CanSwitch => _activeItems.Count > 1;

    public bool CheckPack(IPack pack) => items.Contains(pack.Reference);

    /// <summary>Returns the running unlimited periods, in display order.</summary>
    public IEnumerable<UnlimitedPack> GetActivePacks() =>
        items.Where(_itemManager.IsRegistered).Select(_itemManager.Get<UnlimitedPack>).Where(pack => !pack.Empty);

    /// <summary>Reads which items are active and updates the display.</summary>
    public void OnUpdateState()
    {
        if (!IsActive)
            return;
        ReadActiveItems();
        SetVisible(_activeItems.Count > 0);
        if (_activeItems.Count == 0)
            HideItems();
        else if (_visibleItemIndex >= _activeItems.Count || Visible is null or { IsCompleted: true })
            ShowItem(0, animated: CanSwitch);
        else
            Visible.Setup(_activeItems[_visibleItemIndex]);
    }

    public void OnInfoClick()
    {
        var parameters = new TooltipParameters(_root, TooltipPosition.Above) { MaxWidth = TooltipWidth };
        _lastTooltip = new(parameters);
        foreach (var (order, pack) in GetActivePacks().OrderByDescending(pack => pack.Period).Index())
            _lastTooltip.AddContent(new TemporaryItemTooltipContentInjection(pack, order > 0, order));
        _tooltips.Show(_lastTooltip.AddContentText(TooltipKey));
    }

    protected override Element Build()
    {
        _root.Clicked = OnInfoClick;
        _root.Add(_subWidgets);
        _root.Object.IsActiveSelf = false;
        foreach (var subWidget in _subWidgets)
            subWidget.Initialize(_itemManager, OnUpdateState);
        return _root;
    }

    protected override void OnAwake() => OnUpdateState();

    protected override void Enabled()
    {
        if (Content != null)
            OnUpdateState();
    }

    protected override void Disabled()
    {
        _isWidgetVisible = null;
        _activeItems.Clear();
        _root.Object.IsActiveSelf = false;
        HideItems();
    }

    protected override void LateUpdate(float dt)
    {
        _delaySwitch -= dt;
        if (_delaySwitch < 0 && CanSwitch)
            Switch().Forget();
    }

    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    void OnTransactionComplete(Transaction transaction)
    {
        foreach (var pack in transaction.Packs.Where(CheckPack))
            RefreshAfter(transaction.Context.GetAnimationSource(pack.Reference)).Forget();
    }

    async Task RefreshAfter(Task landed)
    {
        await landed;
        OnUpdateState();
    }

    void ReadActiveItems() => _activeItems = [.. GetActivePacks().Select(pack => pack.Reference)];

    async Task Switch()
    {
        _delaySwitch = DelaySwitchSubWidget;
        var version = ++_switchVersion;
        if (Visible is { } old)
            await old.SetVisible(false, animated: true);
        if (version != _switchVersion)
            return;
        ReadActiveItems();
        if (_activeItems.Count > 0)
            ShowItem((_visibleItemIndex + 1) % _activeItems.Count, animated: true);
        else
            OnUpdateState();
    }

    void ShowItem(int index, bool animated)
    {
        _switchVersion++;
        _delaySwitch = DelaySwitchSubWidget;
        Visible?.SetVisible(false, animated: false).Forget();
        _visibleItemIndex = index;
        Visible!.Setup(_activeItems[index]);
        Visible.SetVisible(true, animated).Forget();
    }

    void HideItems()
    {
        _switchVersion++;
        _visibleItemIndex = -1;
        foreach (var subWidget in _subWidgets)
            subWidget.Reset();
        if (_lastTooltip is { IsDestroyed: false })
            _tooltips.Hide(_lastTooltip);
    }

    void SetVisible(bool visible)
    {
        if (_isWidgetVisible == visible)
            return;
        var seconds =
            _isWidgetVisible == null ? 0
            : visible ? AppearSeconds
            : DisappearSeconds;
        _isWidgetVisible = visible;
        TopStateViewContainer?.State = visible ? Top : Bottom;
        _loop.Tweens.Kill(this);
        if (seconds > 0)
            _loop
                .Play(seconds, t => Resize(visible ? t : 1 - t), visible ? Ease.OutBack : Ease.InQuad, target: this)
                .Forget();
        else
            Resize(visible ? 1 : 0);
    }

    void Resize(float size)
    {
        _root.Object.Scale = new(new Vector2(size), 1);
        _root.Object.IsActiveSelf = size > 0;
    }

    sealed class Pill : Pressable, IDrawn, IGround
    {
        static readonly Sprite Chip = EventArt.Chip(Toy.Night.Tint);

        public Ink InkOn(Theme theme, bool isQuiet) => new(Color.White);

        public void Draw(Painter painter) => painter.DrawNineSlice(Chip, Size);

        protected override Vector2 MeasureContent(float width) => new(300, 68);
    }
}
