/*
 * Offers debug buttons that act on game-wide services: a shortcut past the opening, scene and HUD
 * switches, a network log and sample windows. The buttons are made through Closing, which pairs an
 * action with the Hide result so that the panel goes away once it has run. Cheats is an iterator,
 * so its conditions are checked again whenever the lists are read.
 */
using Engine.Graphics;
using Game.Empty;
using Game.Items;
using Game.Services.Consent;
using Game.Tutorials;

namespace Game.Services.Admin;

/// <summary>Skips the opening of the game, and opens sample windows.</summary>
sealed class GameCheatProvider(
    IGameStateManager states,
    WindowManager windows,
    IHUDManager hud,
    ItemManager items,
    IGameStateGateway gateway,
    IProgressionManager progression,
    IPlatform platform
) : ICheatProvider
{
    const int OpeningLevels = 3;

    [Inject]
    readonly ITutorialProgress _tutorials = null!;

    public int Priority => int.MaxValue;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            // The button is left out once the opening is completed, from the next time the lists
            // are read.
            if (!_tutorials.IsOpeningCompleted)
                yield return new("Progression", 0, Closing.Button("Light Start", LightStart));
            yield return new(
                "Debug",
                0,
                Closing.Button("Empty Scene", () => states.Enter<EmptyState, DefaultTransition>().Forget()),
                Closing.Button("Log Network Status", LogNetworkStatus),
                Window("Master Window", () => new MasterWindowModel()),
                Window("No Connect", () => AlertWindowModel.NoConnection()),
                Window("Failed Alert", () => new AlertWindowModel("purchase.failure.title", "purchase.failure.text")),
                Window("GDPR Window", () => new GDPRWindowModel(new())),
                Closing.Button("HUD Hide", () => hud.Hide().Forget()),
                Closing.Button("HUD Show", () => hud.Show().Forget())
            );
        }
    }

    /// <summary>
    /// The model is created on the click and not with the button, so each click shows a new one.
    /// </summary>
    CheatItem Window(string label, Func<WindowModel> create) => Closing.Button(label, () => windows.Show(create()));

    void LightStart()
    {
        _tutorials.CompleteOpening();
        // Wins are recorded for as many levels as the opening has, and only the last asks for the
        // group check: false, false, true.
        for (var level = 1; level <= OpeningLevels; level++)
            progression.LevelWin(checkGroup: level == OpeningLevels);
        items.Apply(new(TransactionType.Soft, new ConsumablePack(GameItems.Coins, 10), TransactionSource.ADMIN));
        // Meta is entered last, when the tutorials, the wins and the coins have already been
        // applied.
        gateway.EnterMeta().Forget();
    }

    void LogNetworkStatus()
    {
        // The line sets two sources side by side: the status comes from the injected platform and
        // the first value from Device, so a difference between them can be seen in the log.
        var status = platform.IsNetworkReachable ? "ReachableViaLocalAreaNetwork" : "NotReachable";
        Log.Warning($"IsNetworkReachable={Device.IsNetworkReachable} / status={status}");
    }
}

/// <summary>Creates controls that close the admin panel after their action.</summary>
static class Closing
{
    public static CheatItem.Button Button(string label, Action action) =>
        CheatItem.Button.Do(label, action, CheatAction.Hide);
}

sealed class MasterWindowModel : WindowModel;

/// <summary>A sample of the standard window frame.</summary>
sealed class MasterWindow : Window<MasterWindowModel>
{
    protected override WindowFrame Build() => new(TextKey.Literal("Master Window")) { new Button("button.ok", Close) };
}
