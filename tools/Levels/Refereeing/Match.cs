using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Session;
using Levels.Proofs;

namespace Levels.Refereeing;

/// <summary>A game that can be repeated, and that can go on after the level was called lost.</summary>
sealed class Match(LevelData data, int seed) : IDisposable
{
    public const int Second = 60;
    public const int LongestRest = 20 * Second;

    readonly Rehearsal _game = new(data, Second, seed: seed);
    readonly List<ReplayInput> _inputs = [];

    public TestSession Session => _game.Session;
    public LevelModel Level => _game.Level;
    public int Step { get; private set; }
    public bool IsResting => _game.IsResting;
    public bool IsWon => Level.Locked == LockedValue.Win;

    /// <summary>Whether no tap is accepted, now or later: the conveyor is full, and nothing leaves it.</summary>
    public bool IsJammed => IsResting && Level.CollectFreeConveyorSlots() <= 0;

    public void Next()
    {
        _game.Step();
        Step++;
    }

    /// <summary>Makes an input in the current step.</summary>
    public void Do(ReplayInput input)
    {
        // Refused taps count, too: they shake the blocks, which locks them for a moment.
        _inputs.Add(input);
        if (input.Booster == null)
            _game.TapNow(input.Slot!.Value);
        else
            input.UseBooster(Level, Session.Get<IFeatureProcessor>());
    }

    /// <summary>Plays the same game again up to the current step, and then goes on until it rests.</summary>
    public Match Repeat()
    {
        var copy = new Match(data, seed);
        foreach (var input in _inputs)
        {
            copy.RunTo(input.Step);
            copy.Do(input);
        }
        copy.RunTo(Step);
        copy.GoOn();
        return copy;
    }

    /// <summary>Taps even if the level was called lost, and goes on.</summary>
    public void TapAnyway(int slot, int steps = LongestRest)
    {
        Overrule();
        Do(new(Step, slot));
        GoOn(steps);
    }

    /// <summary>Lets the blocks move on until they rest, the level is won or a bomb has gone off.</summary>
    public void GoOn(int steps = LongestRest)
    {
        for (var end = Step + steps; Step < end && Level.Locked is not (LockedValue.Win or LockedValue.LoseBomb); )
        {
            Overrule();
            Next();
            if (IsResting)
                break;
        }
        Overrule();
    }

    public void Dispose() => _game.Dispose();

    void RunTo(int step)
    {
        while (Step < step)
            Next();
    }

    /// <summary>Takes a loss back that no bomb has caused.</summary>
    void Overrule()
    {
        if (Level.Locked is not (LockedValue.LoseHard or LockedValue.LoseSoft))
            return;
        Level.IsBlockedUserInput = false;
        Level.ChangeLockedState(LockedValue.None, withNotifier: false);
    }
}
