namespace Core.UI;

/// <summary>A widget whose sorting, size and opacity follow its state. Its id is registered as an anchor.</summary>
public abstract class AnimatedWidget : Widget
{
    /// <summary>The animator parameters that a <see cref="StateAnimator"/> on the widget receives.</summary>
    public const string IS_ACTIVE = "Active",
        IS_FULL = "Full",
        INSTANT = "Instant",
        HIGHLIGHT = "Highlight";

    const float Seconds = 0.2f,
        PartSize = 0.88f,
        HighlightSize = 1.12f;

    [Inject]
    readonly Loop _loop = null!;

    /// <summary>The object that is registered under the widget's id.</summary>
    protected virtual SceneObject AnchorTarget => Object;

    protected override void OnUpdateState(bool instant)
    {
        Sorting = State switch
        {
            WidgetState.Hidden => UISortingLayer.HUDUnderground,
            WidgetState.BackgroundFull or WidgetState.BackgroundPart => UISortingLayer.HUDForeground,
            _ => UISortingLayer.UIForeground,
        };
        IsInteractable = State is WidgetState.BackgroundFull or WidgetState.ForegroundFull;
        IgnoresPointer = State == WidgetState.Hidden;

        if (Object.Get<StateAnimator>() is { } animator)
            SetParameters(animator, instant);
        else
            Resize(instant);
    }

    void SetParameters(StateAnimator animator, bool instant)
    {
        animator.SetBool(IS_ACTIVE, State != WidgetState.Hidden);
        animator.SetBool(IS_FULL, State is not (WidgetState.BackgroundPart or WidgetState.ForegroundPart));
        animator.SetBool(HIGHLIGHT, State == WidgetState.Highlight);
        if (instant)
            animator.SetTrigger(INSTANT);
    }

    void Resize(bool instant)
    {
        var (alpha, size) = State switch
        {
            WidgetState.Hidden => (0, PartSize),
            WidgetState.BackgroundPart or WidgetState.ForegroundPart => (1, PartSize),
            WidgetState.Highlight => (1, HighlightSize),
            _ => (1, 1f),
        };
        _loop.Tweens.Kill(this);
        var (fromAlpha, fromSize) = (Alpha, Object.Scale.X);
        if (instant)
            Look(1);
        else
            _loop.Tweens.Start(new Tween(Seconds, Look) { Target = this, IsUnscaled = true });

        void Look(float t)
        {
            Alpha = float.Lerp(fromAlpha, alpha, t);
            Object.Scale = new(float.Lerp(fromSize, size, t));
        }
    }

    [Inject]
    void AddAnchor(DependencyContainer services)
    {
        if (AnchorTarget.Get<Anchor>() == null)
            services.Inject(AnchorTarget.Add(new Anchor(ID)));
    }
}
