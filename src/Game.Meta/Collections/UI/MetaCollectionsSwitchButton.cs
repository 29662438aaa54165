using Engine.Graphics;
using Game.Art;
using Game.Badges;

namespace Game.Meta.Collections;

/// <summary>The collections tab. Its content is a window, above which the tab bar stays.</summary>
sealed class MetaCollectionsSwitchButton : SwitchButton
{
    [Inject]
    readonly MetaCollectionsManager _collections = null!;

    [Inject]
    readonly TooltipController _tooltips = null!;

    readonly Badge _notification = NewMarker.Create();
    bool _isShow;

    public MetaCollectionsSwitchButton()
        : base(HomeArt.Album, "meta.tab.collections")
    {
        Icon.Object.Add(new Anchor(MetaCollectionsQueueAction.ButtonAnchor));
        Icon.Add(_notification);
    }

    public bool HasNotification
    {
        get => _notification.Object.IsActiveSelf;
        private set
        {
            var prizes = _collections.CountFreeRewards();
            _notification.SetLiteral(prizes > 0 ? "{0}" : null, prizes);
            _notification.Object.IsActiveSelf = value;
        }
    }

    public override bool Show(out Task task)
    {
        task = Task.CompletedTask;
        if (_isShow)
            return true;
        if (!_collections.IsUnlock)
        {
            _tooltips.Show(
                TooltipModel.CreateTextTooltip(Icon.Object, "metacollection.comingsoon", TooltipPosition.Above)
            );
            return false;
        }
        if (!_collections.CheckTutorialCompleted())
            return false;
        SetLockedState(false);
        task = _collections.ShowWindow(auto: false).ShowCompletion.AsTask();
        return _isShow = true;
    }

    public override bool Hide(out Task task)
    {
        task = Task.CompletedTask;
        _collections.Hide();
        // The tutorial shows the badge for a visit, even if nothing can be claimed.
        if (_isShow)
            HasNotification = _collections.IsNeedShowNotification();
        _isShow = false;
        return true;
    }

    // The first item arrives while the HUD is hidden for a presentation.
    [Inject, EventHandler(HUDEvent.SHOW_INITIATION), EventHandler(GameStateEvent.CHANGED)]
    void Refresh()
    {
        SetLockedState(!_collections.IsUnlock);
        HasNotification = _collections.IsNeedShowNotification();
    }

    [EventHandler(MetaCollectionsEvent.SHOW)]
    void ShowCollections()
    {
        _isShow = true;
        Switch();
    }

    [EventHandler(MetaCollectionsEvent.HIDE)]
    void HideCollections()
    {
        _isShow = false;
        Return();
        HasNotification = _collections.IsNeedShowNotification();
    }

    [EventHandler(MetaCollectionsEvent.COLLECTION_REWARD_COLLECTED)]
    void OnRewardTaken() => HasNotification = _collections.IsNeedShowNotification();

    [EventHandler(MetaCollectionsEvent.TUTORIAL_START)]
    void OnStartTutorial()
    {
        HasNotification = true;
        SetLockedState(false);
    }

    [EventHandler(MetaCollectionsEvent.NOTIFICATION_SHOW), EventHandler(MetaCollectionsEvent.NOTIFICATION_HIDE)]
    void OnNotification(MetaCollectionsEvent e) => HasNotification = e.Type == MetaCollectionsEvent.NOTIFICATION_SHOW;
}
