namespace Game.DynamicDifficulty;

/// <summary>Shows how the difficulty step was chosen, and forces one.</summary>
sealed class DynamicDifficultyCheatProvider(DynamicDifficultyManager manager) : ICheatProvider
{
    public int Priority => 100;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Dynamic Difficulty",
                Priority,
                [.. Describe().Select(line => new CheatItem.Text(line)), CreateChooser()]
            ),
        ];

    string ForcedName => manager.Config.TryGetLevel(manager.Profile.ForceLevel, out var step) ? step.Name : "";

    IEnumerable<string> Describe()
    {
        yield return $"Active: {manager.IsApplied}";
        if (manager.IsApplied)
        {
            manager.RefreshDifficulty();
            manager.Config.TryGetLevel(manager.Profile.LastDifficulty, out var step);
            yield return $"Current Level: {step?.Name}({step?.Delta})";
            yield return "";
            yield return $"Coins: {manager.CoinsValue}({manager.Coins})";
            yield return $"Tricks: {manager.TricksValue}({manager.Tricks})";
            yield return $"TempTricks: {manager.TemporaryTricksValue}({manager.TemporaryTricks})";
            yield return $"Total: {manager.Value}";
        }
        yield return "";
        yield return "Force Difficulty";
    }

    CheatItem.GroupH CreateChooser() =>
        new(new CheatItem.Dropdown([.. manager.Config.Levels.Select(step => step.Name), ""], ForcedName, Force));

    string Force(string name)
    {
        if (manager.Config.TryGetLevelByName(name, out var step))
            manager.Profile.ForceLevel = step.Id;
        return ForcedName;
    }
}
