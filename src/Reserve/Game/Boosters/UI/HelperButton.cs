namespace Game.Boosters.UI;

/// <summary>A booster's button without free uses, which tutorials can highlight. It is disabled while locked.</summary>
public sealed class HelperButton : HelperButtonBase
{
    const string UnlockAnim = "HelperFxUnlock";
    const string HighlightAnim = "HelperFXStart";
    const string HighlightEndAnim = "HelperFXEnd";
    const string IncreaseTrigger = "Increase";
    const float HighlightSwell = 0.12f;

    readonly PrizeLight _highlight = new() { Place = Place.Center(360, 360), IgnoresLayout = true };
    bool _wasLocked;

    public HelperButton(ItemReference helperReference)
        : base(helperReference)
    {
        _highlight.Object.MoveTo(Object, 0);
        SetVisibleParticles(false);
        States.Add(new StateView<bool>(isEnabled => IsInteractable = isEnabled) { ["locked"] = false, Default = true });
        AddAnimation(UnlockAnim, 0.6f, t =>
            Pose(0.35f * (1 - Ease.OutBack(t)), 12 * MathF.Sin(t * MathF.Tau) * (1 - t))
        );
        AddAnimation(IncreaseTrigger, 0.3f, t => Pose(0.2f * (1 - t), 0));
        AddAnimation(HighlightEndAnim, 0.2f, t => Pose(HighlightSwell * (1 - t), 0));
        Animator.With(new AnimatorState(HighlightAnim, 0.25f, t => Pose(HighlightSwell * Ease.OutBack(t), 0)));
    }

    public void PlayAnimation(string name) => Animator.Play(name);

    public void SetVisibleParticles(bool visible) => _highlight.Object.IsActiveSelf = visible;

    protected override void OnArrived()
    {
        var before = Amount;
        UpdateState();
        if (_wasLocked != (CurrentState == State.Locked))
            PlayAnimation(UnlockAnim);
        else if (Amount > before)
            Animator.SetTrigger(IncreaseTrigger);
        RememberLock();
    }

    [Inject]
    void RememberLock() => _wasLocked = CurrentState == State.Locked;

    [EventHandler(HelperEvent.HIGHLIGHT), EventHandler(HelperEvent.REMOVE_HIGHLIGHT)]
    void OnHighlight(HelperEvent e)
    {
        if (CurrentState != State.Locked)
            PlayAnimation(e.Type == HelperEvent.HIGHLIGHT ? HighlightAnim : HighlightEndAnim);
    }

    [EventHandler(HelperEvent.SHOW_HIGHLIGHT_TUTORIAL), EventHandler(HelperEvent.HIDE_HIGHLIGHT_TUTORIAL)]
    void OnTutorialHighlight(HelperEvent e)
    {
        if (CurrentState != State.Locked && e.HelperReference == HelperReference)
            SetVisibleParticles(e.Type == HelperEvent.SHOW_HIGHLIGHT_TUTORIAL);
    }
}

/// <summary>A locked button that only shakes when it is pressed.</summary>
public sealed class LockButton : BoosterFace
{
    const string ShakeTrigger = "Shake";

    public LockButton(int unlockLevel)
    {
        Animator.With(new AnimatorTransition(null, LOCK_ANIM, ShakeTrigger));
        Clicked = () => Animator.SetTrigger(ShakeTrigger);
        ShowUnlockLevel(unlockLevel);
        States.State = "locked";
    }
}
