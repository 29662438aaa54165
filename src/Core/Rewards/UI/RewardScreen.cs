using System.Numerics;
using Engine.Graphics;

namespace Core.Rewards;

/// <summary>
/// The reward window. It opens its icons, shows the model's pages one at a time, and hides after the last is taken.
/// Any click, and Escape, takes the page.
/// </summary>
public class RewardScreen : Window<RewardScreenModel>
{
    /// <summary>The slot of the reward icons.</summary>
    public const string IconRoot = "root";

    public const string DISPLAY = "Display",
        SHOW_REWARDS = "ShowRewards",
        HIDE_REWARDS = "HideRewards";

    const float CellSeconds = 0.5f,
        CellStagger = 0.05f;

    static readonly AudioReference Fanfare = new("sounds/reward"),
        PageSound = new("sounds/page");

    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly Random _random = null!;

    /// <summary>Cancels opening and paging when the window starts to hide or is destroyed.</summary>
    CancellationTokenSource _steps = new();
    bool _ready,
        _shown,
        _taken;

    protected RewardFrame Frame => (RewardFrame)Container;

    /// <summary>The color of the ribbon.</summary>
    protected virtual Tone Tone => Theme.Stop;

    // The fanfare plays later, once the icons have appeared.
    protected override AudioReference? SoundShow => null;

    List<RewardEntryView> Cells => [.. Frame.Cells.ActiveInstances<RewardEntryView>()];
    List<IRewardIconView> Icons => [.. Modules.Get<IRewardIconView>()];

    /// <summary>
    /// Opens the rewards, or takes the page that is shown. Does nothing while a page is coming or going.
    /// </summary>
    public void Take()
    {
        if (!_ready)
        {
            _ready = true;
            OpenRewards(_steps.Token).Forget();
        }
        else if (_shown && !_taken)
        {
            _taken = true;
            InternalTake(_steps.Token).Forget();
        }
    }

    protected override UIContainer Build() => new RewardFrame(Take, _random, Tone);

    protected override void OnBackButton() => Take();

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        _steps = new();
        _ready = _shown = _taken = false;
        await base.ShowInitiation(ct);
        Frame.Particles.Object.IsActiveSelf = false;
        await Frame.Cells.Spawn<RewardEntry>([], ct);
        foreach (var injection in Model.Injections ?? [])
            await Modules.Inject(injection, ct);
        Frame.Header.Title.Show(Model.Header);
        Frame.Header.Object.IsActiveSelf = Model.Header.IsValid;
        Frame.Description.Show(Model.Notice);
        Frame.Footer.Set(Model.Footer.TextKey, Model.Footer.Parameters ?? []);
        Frame.Footer.Object.IsActiveSelf = Model.Footer.IsValid && !Model.AutoTake;
        // There is nothing to collect until the first page appears, unless it waits for a click.
        Frame.Footer.Alpha = Model.AutoOpen ? 0 : 1;
    }

    // The window base blocks input until this step has ended.
    protected override async Task ShowCompletion(CancellationToken ct)
    {
        await PlayScreenAnimation(DISPLAY, ct);
        await Task.WhenAll(Icons.Select(icon => icon.Show(ct)));
        _audio.PlaySound(Fanfare, ct);
        Frame.Particles.Object.IsActiveSelf = true;
        Object.FindInParents<Canvas>()!.Focus(Frame.Footer);
        if (Model.AutoOpen)
            Take();
    }

    protected override async Task HideInitiation(CancellationToken ct)
    {
        _steps.Cancel();
        if (!IsActive)
            return;
        _audio.PlaySound(SoundHide);
        await HideRewards(UIAnimator.HIDE, ct);
    }

    protected override void OnEnded() => _steps.Cancel();

    async Task OpenRewards(CancellationToken ct)
    {
        var icons = Icons;
        await Task.WhenAll(icons.Select(icon => icon.Open(ct)));
        icons.ForEach(icon => icon.Hide(ct).Forget());
        await ShowRewards(UIAnimator.SHOW, ct);
        OnPageShown();
    }

    async Task InternalTake(CancellationToken ct)
    {
        if (!Model.HasNextReward())
        {
            Close();
            return;
        }
        _shown = false;
        await HideRewards(HIDE_REWARDS, ct);
        await ShowRewards(SHOW_REWARDS, ct);
        OnPageShown();
    }

    void OnPageShown()
    {
        _shown = true;
        _taken = false;
        if (Model.AutoTake)
            Take();
    }

    async Task ShowRewards(string trigger, CancellationToken ct)
    {
        using var blocked = Loop.Input.Block(this);
        if (Model.HasNextReward())
        {
            Frame.SpecialLayout.Destroy();
            Frame.DefaultLayout.Destroy();
            Frame.Cells.Alpha = 0;
            await Frame.Cells.Spawn(Model.TakeNextReward(), ct);
        }
        var cells = Cells;
        cells.ForEach(PlaceCell);
        Frame.FitPage();
        Frame.Cells.Alpha = 1;
        await Object.FindInParents<Canvas>()!.BakeAhead(Frame.Cells, ct);
        await Loop.NextFrame(ct);
        _audio.PlaySound(PageSound);
        await Task.WhenAll(
            PlayScreenAnimation(trigger, ct),
            Loop.Play(CellSeconds, t => PopCells(cells, t), Ease.Linear, ct)
        );
        ct.ThrowIfCancellationRequested();
        cells.ForEach(cell => cell.ShowCompletion().Forget());
    }

    async Task HideRewards(string trigger, CancellationToken ct)
    {
        using var blocked = Loop.Input.Block(this);
        var cells = Cells;
        cells.ForEach(cell => cell.HideInitiation().Forget());
        await PlayScreenAnimation(trigger, ct);
        cells.ForEach(cell => cell.HideCompletion().Forget());
    }

    void PlaceCell(RewardEntryView cell)
    {
        var slot = (cell.Model.View is { Special: true } ? Frame.SpecialLayout : Frame.DefaultLayout).AddChild();
        slot.FixedSize = cell.Measure(Size.X);
        cell.Place = Place.Center(slot.FixedSize.Value.X, slot.FixedSize.Value.Y);
        cell.Object.Scale = Vector3.Zero;
        cell.ShowInitiation().Forget();
        cell.Object.AddOrSetPositionConstrains(slot.Object);
    }

    /// <summary>Scales the cells up one after another, all within <see cref="CellSeconds"/>.</summary>
    static void PopCells(List<RewardEntryView> cells, float t)
    {
        var stagger = Math.Min(CellStagger / CellSeconds, 0.5f / cells.Count);
        var duration = 1 - stagger * (cells.Count - 1);
        for (var i = 0; i < cells.Count; i++)
            cells[i].Object.Scale = new(new Vector2(Ease.OutBack(Math.Clamp((t - i * stagger) / duration, 0, 1))), 1);
    }

    Task PlayScreenAnimation(string trigger, CancellationToken ct) => Animator!.PlayAnimation(trigger, ct: ct);
}
