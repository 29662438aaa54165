/*
 * Migrates small level documents with two steps defined here, from version 1 to 2 and from 2 to 3.
 * Each step appends its target version to "Steps", so the resulting string tells which steps ran
 * and in what order.
 */
using Game.Levels;
using Newtonsoft.Json.Linq;

namespace Game.Tests.Levels;

public class LevelConfigMigrationTests
{
    /// <summary>
    /// Null means that no step ran, either because the level is already at the target or because it
    /// has no version.
    /// </summary>
    [Theory]
    [InlineData("""{"Version": 1}""", 3, "23")]
    [InlineData("""{"Version": 1}""", 2, "2")]
    [InlineData("""{"Version": 3}""", 3, null)]
    [InlineData("{}", 3, null)]
    public void The_steps_between_two_versions_run_in_order(string level, int target, string? steps) =>
        Assert.Equal(steps, (string?)Json.Parse(LevelConfigMigrationManager.Migrate(level, new(target)))["Steps"]);

    /// <summary>
    /// No step leads backwards from 4, starts at 0, or goes on from 3 to 4.
    /// </summary>
    [Theory]
    [InlineData(4, 3)]
    [InlineData(0, 3)]
    [InlineData(1, 4)]
    public void A_target_that_no_chain_reaches_fails(int version, int target) =>
        Assert.Throws<LevelConfigMigrationException>(() =>
            LevelConfigMigrationManager.Migrate($$"""{"Version": {{version}}}""", new(target))
        );

    public abstract class Step(int from) : LevelConfigMigrator
    {
        public override LevelConfigVersion From => new(from);
        public override LevelConfigVersion To => new(from + 1);

        public override void Migrate(JObject document) => document["Steps"] = $"{document["Steps"]}{To.Version}";
    }

    /// <summary>
    /// Declared before the first step, so the expected "23" has to come from From and To, not from
    /// the order in the source.
    /// </summary>
    public sealed class SecondStep() : Step(2);

    public sealed class FirstStep() : Step(1);
}
