using System.Numerics;
using Kernel.Level;
using Kernel.View;

namespace Game.Events.StepsLimit;

/// <summary>The budget of a level. Each counted tap uses one step; boosters use none.</summary>
sealed class StepsLimitController(LevelModel level, StepsLimitStateParams request, Loop loop) : ICheatProvider
{
    /// <summary>From this many steps down, the counter and the effect warn.</summary>
    public const int FewSteps = 5;

    const float EffectDelay = 0.15f;

    [Inject]
    readonly ViewManager _views = null!;

    /// <summary>The moves allowed so far: the level's budget and all refills.</summary>
    int _stepsLimit;

    public event Action? OnStepsLimitReached;
    public event Action<int>? OnStepsChanged;
    public event Action? OnStepsRefilled;

    public int StepsLeft => Math.Max(0, _stepsLimit - level.UserInteraction);
    public int Priority => 110;

    public IEnumerable<CheatList> Cheats =>
        [new("StepsLimit", 0, new CheatItem.GroupH(new CheatItem.IncrementInt(StepsLeft, SetSteps).SetTitle("Steps")))];

    public void Initialize() => _stepsLimit = (level.LevelInfo as IStepsLevelInfo)?.Steps ?? 0;

    public void OnRevive()
    {
        _stepsLimit += request.StepsLimitModelContext.ReviveSteps;
        OnStepsChanged?.Invoke(StepsLeft);
        OnStepsRefilled?.Invoke();
    }

    /// <summary>Sets the steps that are left. At 0, the next move ends the level.</summary>
    public int SetSteps(int steps)
    {
        _stepsLimit = steps + level.UserInteraction;
        OnStepsChanged?.Invoke(StepsLeft);
        return StepsLeft;
    }

    [EventHandler(GameMoveEvent.USED)]
    void OnMove(GameMoveEvent e)
    {
        PlayStepEffect(e.Model.HitPoint, StepsLeft).Forget();
        OnStepsChanged?.Invoke(StepsLeft);
        if (StepsLeft == 0)
            OnStepsLimitReached?.Invoke();
    }

    async Task PlayStepEffect(Vector3 position, int availableSteps)
    {
        await loop.Delay(EffectDelay, _views.Scene.Object.DestroyToken);
        await _views.PlayEffect(
            request.StepsLimitModelContext.StepEffect,
            position,
            new StepsEffectContext(availableSteps)
        );
    }
}
