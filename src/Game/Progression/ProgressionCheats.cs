using Game.Core;
using Game.Lives;

namespace Game.Progression;

/// <summary>Debug controls to jump to a level and to simulate wins.</summary>
public sealed class ProgressionCheats(
    ProgressionManager progression,
    IProfileManager profiles,
    IGameStateGateway gateway,
    IGameStateManager states,
    LivesManager lives,
    Loop loop
) : ICheatProvider
{
    const int WinsPerFrame = 50;

    bool _propagateWins;
    int _debugCount = 300;

    public int Priority => 3;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            yield return new CheatList(
                "Progression",
                0,
                new CheatItem.Text("LevelGlobalID"),
                new CheatItem.Checkbox("Propagate Wins", _propagateWins, isOn => _propagateWins = isOn),
                new CheatItem.IncrementInt(progression.GlobalLevelID + 1, GoTo, 1, 5).SetTitle("GlobalID"),
                new CheatItem.GroupH(
                    new CheatItem.IncrementInt(_debugCount, SetDebugCount, 1, 5),
                    new CheatItem.Button("Debug Empty", () => Simulate(fromStart: true)),
                    new CheatItem.Button("Debug Continue", () => Simulate(fromStart: false))
                )
            );
        }
    }

    int SetDebugCount(int count) => _debugCount = count;

    int GoTo(int number)
    {
        // The panel takes clicks even while the last level that was chosen is loading.
        if (states.IsSwitching)
            return progression.GlobalLevelID + 1;
        // The level that is left neither ends nor returns its life.
        lives.RecoverLives();
        if (_propagateWins)
        {
            for (var left = number - 1 - progression.GlobalLevelID; left > 0; left--)
                progression.LevelWin(true);
            gateway.EnterMeta().Forget();
        }
        else
        {
            progression.ForceChangeCurrentLevel(number);
            gateway
                .EnterCore(
                    new CoreStateParams(new GameParams(progression.ActiveLevelID, "admin")),
                    GameplayEntryOptions.None
                )
                .Forget();
        }
        return number;
    }

    CheatAction Simulate(bool fromStart)
    {
        if (fromStart)
            ResetProgress();
        DebugProgress(_debugCount).Forget();
        return CheatAction.None;
    }

    void ResetProgress()
    {
        var profile = profiles.Get<ProgressionProfile>();
        profile.LoseStreak = 0;
        profile.LevelGlobalID = 0;
        profile.LevelActiveID = 0;
        profile.LevelLoopID = 0;
        profile.LoopStep = 0;
        profile.Loop = false;
    }

    /// <summary>Simulates a number of wins and logs the levels that the player would get.</summary>
    async Task DebugProgress(int count)
    {
        for (var i = 0; i < Math.Max(1, count); i++)
        {
            var number = progression.GlobalLevelID + 1;
            var index = progression.ActiveLevelID;
            var wasLooping = progression.IsLoopActive();
            var difficulty = progression.GetLevelDifficulty(progression.GlobalLevelID);
            var info = progression.GetLevelInfo(index);
            progression.LevelWin(difficulty == Difficulty.Hard);
            Log.Info(
                $"[ProgressionLevel]  {number} {difficulty} levelIndex={index} LayoutId={info?.LayoutId} CanLooped={info?.CanLooped})"
                    + $"->{progression.GlobalLevelID + 1}({wasLooping} => {progression.IsLoopActive()})"
            );
            if (i % WinsPerFrame == 0)
                await loop.NextFrame();
        }
    }
}
