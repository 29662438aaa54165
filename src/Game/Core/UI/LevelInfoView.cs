using Engine.Graphics;
using Kernel.Level;

namespace Game.Core.UI;

/// <summary>The number of the level, on a plate that tells how hard it is.</summary>
public sealed class LevelInfoView : UIModule<LevelInfoInjection>
{
    readonly Plate _normal = new(), _hard = new(tone: Theme.Stop), _bonus = new(tone: Theme.Gold);

    protected override Element Build() => new Column { _normal, _hard, _bonus };

    protected override Task OnInitialize(CancellationToken ct)
    {
        var shown = Injection.Difficulty switch
        {
            Difficulty.Normal => _normal,
            Difficulty.Bonus => _bonus,
            _ => _hard,
        };
        foreach (var plate in (Plate[])[_normal, _hard, _bonus]) plate.Object.IsActiveSelf = plate == shown;
        shown.Set("core.main.gameplay.level", Injection.LevelNumber);
        return Task.CompletedTask;
    }
}

/// <param name="levelNumber">As the player counts: from 1.</param>
public sealed class LevelInfoInjection(int levelNumber, Difficulty difficulty)
    : UIModuleInjection(nameof(LevelInfoView), CoreHUD.HeaderRoot, nameof(LevelInfoView), int.MaxValue)
{
    public int LevelNumber => levelNumber;
    public Difficulty Difficulty => difficulty;
}

public sealed class LevelInfoInjectionProvider(IProgressionManager progression, LevelModel level) : IGameplayInjectionProvider
{
    public UIModuleInjection GetInjection() => new LevelInfoInjection(progression.GlobalLevelID + 1, level.Difficulty);
}
