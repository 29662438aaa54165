namespace Game.Core;

enum LevelStage
{
    Unloaded,

    /// <summary>The level can still end in any way.</summary>
    Playing,

    /// <summary>The board is cleared, so the level can only be won.</summary>
    Cleared,

    /// <summary>The result is decided. Only a revive leads back to <see cref="Playing"/>.</summary>
    Decided,

    /// <summary>The loss is counted, and nothing takes it back.</summary>
    Counted,
}

/// <summary>Decides how a level ends, once. The flows ask here whether they still matter.</summary>
sealed class LevelResult(IGameStateManager states, DependencyContainer services)
{
    CancellationTokenSource _change = new();

    public LevelStage Stage { get; private set; }
    public LevelStatus Status { get; private set; }

    /// <summary>What led to the result, for analytics.</summary>
    public string? Source { get; private set; }

    /// <summary>Cancelled as soon as the level's stage or lock changes.</summary>
    public CancellationToken NextChange => _change.Token;

    /// <summary>Whether the level is gone, the game is shutting down or another game state is being entered.</summary>
    public bool IsLeaving => Stage == LevelStage.Unloaded || services.IsDisposed || states.IsSwitching;

    public void Begin() => Move(LevelStage.Playing);

    public void Unload() => Move(LevelStage.Unloaded);

    public void MarkCleared() => Move(LevelStage.Cleared);

    /// <summary>Ends the flows that were waiting, because the level's lock has changed.</summary>
    public void Interrupt() => Move(Stage);

    /// <summary>Returns <c>false</c> if the level already has a result or can no longer end in this way.</summary>
    public bool TryDecide(LevelStatus status, string? source)
    {
        if (Stage != LevelStage.Playing && !(Stage == LevelStage.Cleared && status == LevelStatus.Win))
            return false;
        Status = status;
        Source = source;
        Move(LevelStage.Decided);
        return true;
    }

    /// <summary>Takes the result back, unless it is counted.</summary>
    public void Revoke()
    {
        if (Stage == LevelStage.Decided)
            Move(LevelStage.Playing);
    }

    /// <summary>Returns whether the loss is still to be counted, which makes it final.</summary>
    public bool TryCount()
    {
        if (Stage != LevelStage.Decided)
            return false;
        Stage = LevelStage.Counted;
        return true;
    }

    void Move(LevelStage stage)
    {
        Stage = stage;
        var change = _change;
        _change = new();
        change.Cancel();
    }
}
