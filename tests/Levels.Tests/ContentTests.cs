using Kernel.Configs;
using Levels.Proofs;

namespace Levels.Tests;

/// <summary>The levels that players get.</summary>
public class ContentTests
{
    public static TheoryData<string> Levels => [.. LevelFile.All.Select(file => file.Name)];

    /// <summary>The game says itself when a level uses something it cannot play: an error in its log fails the rehearsal.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void A_level_can_be_won(string name)
    {
        var file = LevelFile.Of(name);

        Assert.Null(Prover.FindFault(file, Proof.Read(file.ProofPath), isStrict: false));
    }

    [Fact]
    public void The_game_plays_the_levels_of_the_curve() =>
        Assert.Equal(File.ReadAllText(Content.Find().PathOfConfig<GroupLevelsConfig>()), Packing.Write());
}
