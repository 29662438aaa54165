namespace Game.Hints;

public static class HintRoots
{
    /// <summary>The strip at the bottom of a level's HUD.</summary>
    public const string HudBottom = "hint_hud_bottom";
}

public interface IHintModel
{
    /// <summary>The place at which the hint is shown.</summary>
    string RootID { get; }
}

public sealed record AssetHintModel(TemplateReference HintViewTemplate, string RootID) : IHintModel;

public sealed record TextHintModel(string MessageKey, string RootID) : IHintModel;

/// <summary>Shows hints at one place of the screen.</summary>
public interface IHintPresenter
{
    bool IsShowing { get; }
    string RootID { get; }

    /// <summary>Returns <c>false</c> for a kind of hint that the presenter cannot show.</summary>
    Task<bool> Show(IHintModel model);
    void Hide();
}

/// <summary>Shows short guidance at fixed places of the screen, one hint per place.</summary>
public sealed class HintManager : ICheatProvider
{
    readonly Dictionary<string, IHintPresenter> _presenters = [];

    public int Priority => int.MaxValue;
    public IEnumerable<CheatList> Cheats => [new("UI", 0, new CheatItem.Button("Hide all hints", HideAll))];

    public void Register(IHintPresenter presenter)
    {
        if (!_presenters.TryAdd(presenter.RootID, presenter))
            Log.Error($"[HintManager] Hin presenter with roodID {presenter.RootID} is already registered.]");
    }

    public void Unregister(IHintPresenter presenter)
    {
        if (_presenters.GetValueOrDefault(presenter.RootID) == presenter)
            Unregister(presenter.RootID);
    }

    public void Unregister(string rootID) => _presenters.Remove(rootID);

    /// <summary>Returns <c>false</c> if the place is missing or taken, or if the hint fails to load.</summary>
    public async Task<bool> TryShow(IHintModel model)
    {
        if (!_presenters.TryGetValue(model.RootID, out var presenter) || presenter.IsShowing)
            return false;
        try
        {
            return await presenter.Show(model);
        }
        catch (OperationCanceledException)
        {
            return false;
        }
        catch (Exception ex)
        {
            Log.Error($"[HintManager] {ex.Message}", ex);
            return false;
        }
    }

    public void Hide(IHintModel model) => Hide(model.RootID);

    public void Hide(string rootID)
    {
        if (_presenters.TryGetValue(rootID, out var presenter) && presenter.IsShowing)
            presenter.Hide();
    }

    CheatAction HideAll()
    {
        foreach (var presenter in _presenters.Values)
            presenter.Hide();
        return CheatAction.Hide;
    }
}

static class HintInstaller
{
    public static void Install(DependencyContainer scene) => scene.Bind<HintManager>().Eager();
}
