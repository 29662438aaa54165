using Kernel.Level;
using Levels.Refereeing;

namespace Levels.Tests;

public class RefereeTests
{
    [Fact]
    public void A_loss_is_false_if_taps_still_win()
    {
        using var match = new Match(Puzzle.Read("thin-link"), seed: 1);
        match.Level.ChangeLockedState(LockedValue.LoseHard, withNotifier: true);

        Assert.Equal(Ruling.FalseLoss, Referee.Rule(match));
    }

    [Fact]
    public void A_sure_win_is_false_if_the_level_stands_still()
    {
        using var match = new Match(Puzzle.Read("thin-link"), seed: 1);
        match.Level.ActivateFastMode();

        Assert.Equal(Ruling.FalseWin, Referee.Rule(match));
    }

    [Fact]
    public void True_ends_are_accepted()
    {
        var level = Puzzle.Read("thin-link");

        Assert.Equal(
            [Ruling.Won, Ruling.Lost],
            Referee.FewSeeds.Select(seed => Referee.Watch(level, seed)).Distinct().Order()
        );
    }
}
