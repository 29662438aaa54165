using Kernel.Configs;
using Levels.Proofs;

namespace Levels.Tests;

/// <summary>Checks the shipped levels.</summary>
public class ContentTests
{
    public static TheoryData<string> Levels => [.. LevelFile.All.Select(file => file.Name)];

    // The game logs an error for anything it cannot play, which fails the replay.
    [Theory]
    [MemberData(nameof(Levels))]
    public void A_level_can_be_won(string name)
    {
        var file = LevelFile.Of(name);

        Assert.Null(Prover.FindFault(file, Proof.Read(file.ProofPath), isStrict: false));
    }

    [Fact]
    public void The_levels_of_campaigns_can_be_won()
    {
        var proofs = Directory.GetFiles(
            Content.Find().PathOf("campaigns"),
            "*.solution.json",
            SearchOption.AllDirectories
        );

        Assert.NotEmpty(proofs);
        Assert.All(proofs, proof =>
            Assert.Null(
                Prover.FindFault(new LevelFile(proof.Replace(".solution", "")), Proof.Read(proof), isStrict: false)
            )
        );
    }

    [Fact]
    public void The_game_plays_the_levels_of_the_curve() =>
        Assert.Equal(File.ReadAllText(Content.Find().PathOfConfig<GroupLevelsConfig>()), Packing.Write());
}
