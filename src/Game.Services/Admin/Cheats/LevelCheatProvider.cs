/*
 * Builds the "Core" section for the level in play, with buttons for the HUD, the background, bombs
 * and level info, and inputs for limits and counts. The controls are created anew on each read of
 * Cheats and start from this class's fields, the plague and balance configs and the stored
 * settings; their callbacks write changes back, except to the balance config, which only supplies
 * defaults. Showing or hiding cheats and level info goes out as events through the dispatcher, so
 * this class holds no reference to their views.
 */
using Game.Core;
using Kernel.Configs;
using Kernel.Level;
using Kernel.Mechanics.Bombs;
using Kernel.Mechanics.PlagueFigures;

namespace Game.Services.Admin;

/// <summary>The admin controls of the level in play.</summary>
sealed class LevelCheatProvider(
    LevelModel level,
    CoreScene scene,
    BalanceConfig balance,
    PlagueSettings plague,
    IHUDManager hud,
    ISettings settings,
    EventDispatcher dispatcher
) : ICheatProvider
{
    /// <summary>
    /// Kept in fields because new controls start from them: a timer raised to 25 is still 25 when
    /// the list is read again.
    /// </summary>
    int _bombTimer = 10;
    int _conveyorSlots = 2;

    public int Priority => 10;

    // The door buttons, the two limits and the slot count are shown and stored, but nothing reads them.
    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Core",
                Priority,
                new CheatItem.GroupV(CheatItem.Button.Do("Show Level Info", ShowLevelInfo)),
                new CheatItem.GroupH(
                    CheatItem.Button.Do("Hide UI", () => hud.Hide().Forget()),
                    CheatItem.Button.Do("Show UI", () => hud.Show().Forget())
                ),
                new CheatItem.GroupH(
                    CheatItem.Button.Do("Hide Cheats", () => dispatcher.Dispatch(new CheatEvent(CheatEvent.HIDE))),
                    CheatItem.Button.Do("Show Cheats", () => dispatcher.Dispatch(new CheatEvent(CheatEvent.SHOW)))
                ),
                new CheatItem.GroupH(
                    CheatItem.Button.Do("Black Back", () => scene.IsBlack = true),
                    CheatItem.Button.Do("Restore Back", () => scene.IsBlack = false)
                ),
                new CheatItem.IncrementInt(_bombTimer, seconds => _bombTimer = seconds, 1).SetTitle("Bomb Timer"),
                Closing.Button("SpeedX Active Bombs", () => SetBombs(onlyTicking: true)),
                Closing.Button("SpeedX All Bombs", () => SetBombs(onlyTicking: false)),
                new CheatItem.Text("Sliding Doors"),
                Closing.Button("Hide All SlidingDoor", () => { }),
                Closing.Button("Show All SlidingDoor", () => { }),
                new CheatItem.Text("Conveyor Overflow Limits"),
                Limit("On", "GameplayManager.Cheats.DangerousOnLimit", balance.DangerousOnLimit),
                Limit("Off", "GameplayManager.Cheats.DangerousOffLimit", balance.DangerousOffLimit),
                new CheatItem.Checkbox("PlagueFigure Greedy", plague.GreedyMode, isOn => plague.GreedyMode = isOn),
                new CheatItem.IncrementInt(_conveyorSlots, count => _conveyorSlots = count, 1).SetTitle(
                    "Trick ConveyorSlots"
                )
            ),
        ];

    /// <summary>
    /// The report is made on the click, so it describes the level as it is at that moment.
    /// </summary>
    void ShowLevelInfo() => dispatcher.Dispatch(new CheatEvent(CheatEvent.SHOW_INFO, LevelReport.Of(level)));

    void SetBombs(bool onlyTicking)
    {
        // With onlyTicking, bombs that are not ticking are skipped and the timer is not set as a
        // lifetime. Without it, every bomb in the level gets the value as its lifetime.
        foreach (var bomb in level.GetFeatures<BombColorModel>().Where(bomb => !onlyTicking || bomb.Ticking))
            bomb.SetTimer(_bombTimer, asLifetime: !onlyTicking);
    }

    /// <summary>
    /// The input starts from the stored setting, or from the balance value if the key has none.
    /// Text that is not a whole number in the int range, such as "abc" or an empty field, is stored
    /// as 0. The number kept is returned as text, so "007" comes back as "7".
    /// </summary>
    CheatItem Limit(string title, string key, int fallback) =>
        new CheatItem.Input($"{settings.GetInt(key, fallback)}", text =>
        {
            var limit = int.TryParse(text, out var parsed) ? parsed : 0;
            settings.Set(key, limit);
            return (CheatAction.None, $"{limit}");
        }).SetTitle(title);
}
