using Xunit;

namespace Game.Tests.Requirements;

public sealed class GameRequirementTests
{
    [Fact]
    public void Requirements_from_configurations_compare_the_players_values()
    {
        (string Type, string Operator, string Value, bool Holds)[] cases =
        [
            ("CoreLevel", ">=", "5", true),
            ("CoreLevel", ">", "5", false),
            ("CoreLevels", "==", "true, 'Levels': [2, 5]", true),
            ("CoreLevels", "!=", "true", true),
            ("CoreModuloLevel", "MOD", "5, 'LevelOffset': 10", true),
            ("CoreWinStreak", "==", "5", true),
            ("ProgressionLevel", "==", "5", true),
            ("ProgressionLevel", "==", "5, 'Loop': true", false),
            ("GameState", "==", "'MetaState'", true),
            ("GameState", "<", "'MetaState'", false),
            ("PrevGameState", "==", "'CoreState'", true),
            ("ItemRegistered", "==", "false, 'ItemAssetGUID': 'none'", true),
            ("KestraneBool", "==", "false, 'Key': 'absent'", true),
            ("InstallVersion", ">", "'0.1'", true),
            ("CurrentVersion", "!=", "'soon'", false),
            ("InstallRealtime", "<", "3600", true),
            ("StorageBool", "==", "true, 'Key': 'seen'", true),
            ("AdjustCampaign", "MOD", "'SPRING'", true),
            ("AdjustCampaign", "!=", "'Spring_ROAS_1'", false),
            ("AdjustCampaign", "!=", "'Autumn'", true),
            ("AdvertTag", "==", "'ROAS'", true),
        ];
        using var player = Player.AtHome(6);
        var profile = player.Host.Get<IProfileManager>();
        profile.Get<StorageProfile>().Set("seen", true);
        profile.Get<AdjustProfile>().Campaign = "Spring_ROAS_1";

        Assert.All(cases, row =>
        {
            var json =
                $"{{'AND': [{{'__type': 'Requirement{row.Type}', 'Operator': '{row.Operator}', 'Value': {row.Value}}}]}}";
            var requirement = Json.Deserialize<RequirementAND>(json)!.AND.Single();
            Assert.Equal(row.Holds, player.Host.Get<RequirementChecker>().Check(requirement));
        });
    }
}
