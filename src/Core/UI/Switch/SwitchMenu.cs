using System.Globalization;

namespace Core.UI;

/// <summary>A tab bar with a home tab. The active tab is wider, and a highlight slides to it.</summary>
/// <param name="home">The default tab, which must be one of <paramref name="buttons"/>.</param>
public sealed class SwitchMenu(AbstractSwitchButton home, params IReadOnlyList<AbstractSwitchButton> buttons)
    : UIBase,
        IUIModuleInitializable
{
    const float FadeSeconds = 0.15f;

    [Inject]
    readonly EventDispatcher _dispatcher = null!;

    [Inject]
    readonly UIVeilManager _veils = null!;

    readonly SwitchBar _bar = new(buttons);
    int _switchCount;

    /// <summary>The width of the active tab relative to the others.</summary>
    public float ActiveButtonWidthRatio { get; init; } = 1.5f;

    /// <summary>Replaces <see cref="ActiveButtonWidthRatio"/> while some tab is unavailable.</summary>
    public float ReducedLayoutActiveButtonWidthRatio { get; init; } = 1;

    /// <summary>The duration of the highlight's slide in seconds.</summary>
    public float HighlightTransition { get; init; } = 0.18f;

    /// <summary>Receives the index of the active tab as its state.</summary>
    public StateViewContainer Container { get; } = new();

    public AbstractSwitchButton? ActiveButton { get; private set; }

    public Task Initialize(CancellationToken ct)
    {
        RefreshAvailability();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Switches to a tab, unless another tab refuses to hide or opens a third one instead. A tab that refuses to show
    /// sends the menu home.
    /// </summary>
    public async Task Switch(AbstractSwitchButton target)
    {
        var earlier = _switchCount;
        // Hiding a tab can let a queued window open, which switches to its own tab.
        if (!target.IsAvailable || !TryHideOthers(target, out var hides) || _switchCount != earlier)
            return;
        var current = ++_switchCount;
        var isShown = target.Show(out var shown);
        shown?.Forget();
        if (!isShown)
            target = home;
        Activate(target);
        if (target == home)
            await hides;
        if (current != _switchCount)
            return;
        if (ApplyButtonAvailability())
            UpdateButtonLayouts(target, 0);
        Sorting = target.SortingLayer;
        _dispatcher.Dispatch(new SwitchMenuEvent(SwitchMenuEvent.TAB_SWITCH, target == home));
    }

    public Task Return() => Switch(home);

    /// <summary>Shows and hides tabs by their availability, and returns home if the active tab has gone.</summary>
    public void RefreshAvailability()
    {
        if (ActiveButton is { IsAvailable: false })
            Return().Forget();
        else if (ApplyButtonAvailability() && ActiveButton != null)
            UpdateButtonLayouts(ActiveButton, 0);
    }

    /// <summary>Marks a tab as the active one without showing or hiding any content.</summary>
    public void Activate(AbstractSwitchButton target, bool instantHighlight = false)
    {
        var isNew = ActiveButton != target;
        ActiveButton = target;
        foreach (var button in buttons.Where(button => button.IsAvailable))
        {
            button.SetActive(button == target);
            // Becoming active can let a queued window open, which switches to its own tab.
            if (ActiveButton != target)
                return;
        }
        Container.State = buttons
            .Index()
            .First(pair => pair.Item == target)
            .Index.ToString(CultureInfo.InvariantCulture);
        if (isNew || instantHighlight)
            UpdateButtonLayouts(target, instantHighlight ? 0 : HighlightTransition);
    }

    protected override Element Build()
    {
        foreach (var button in buttons)
            button.Initialize(this);
        return _bar;
    }

    protected override void Enabled()
    {
        if (Content != null)
            Activate(home, instantHighlight: true);
    }

    /// <summary>
    /// Makes way for windows that open over the active tab. A tab that is a window itself has the menu above all of them.
    /// </summary>
    protected override void Update(float dt)
    {
        _bar.IgnoresPointer = _veils.IsAnyBelow(Sorting ?? UISortingLayer.Default);
        _bar.Alpha = Math.Clamp(_bar.Alpha + (_bar.IgnoresPointer ? -dt : dt) / FadeSeconds, 0, 1);
    }

    [Inject]
    void ActivateHome()
    {
        if (ActiveButton == null)
            Activate(home, instantHighlight: true);
    }

    [EventHandler(SwitchMenuEvent.RETURN_HOME)]
    void OnReturnHome() => Return().Forget();

    /// <summary>Asks every other tab to hide, also after one has refused.</summary>
    bool TryHideOthers(AbstractSwitchButton target, out Task hides)
    {
        var tasks = new List<Task>();
        var accepted = true;
        foreach (var button in buttons.Where(button => button != target && button.IsAvailable))
        {
            accepted &= button.Hide(out var task);
            tasks.Add(task ?? Task.CompletedTask);
        }
        hides = Task.WhenAll(tasks);
        return accepted;
    }

    /// <summary>Returns whether the row changed.</summary>
    bool ApplyButtonAvailability()
    {
        var changed = false;
        foreach (var button in buttons)
        {
            var isAvailable = button.IsAvailable;
            if (!isAvailable)
                button.SetActive(false);
            changed |= button.Object.IsActiveSelf != isAvailable;
            button.Object.IsActiveSelf = isAvailable;
        }
        return changed;
    }

    void UpdateButtonLayouts(AbstractSwitchButton target, float seconds)
    {
        var isReduced = buttons.Any(button => !button.Object.IsActiveSelf);
        _bar.Highlight(target, isReduced ? ReducedLayoutActiveButtonWidthRatio : ActiveButtonWidthRatio, seconds);
    }
}
