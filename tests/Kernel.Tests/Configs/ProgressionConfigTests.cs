using Kernel.Configs;

namespace Kernel.Tests.Configs;

public class ProgressionConfigTests
{
    [Theory]
    [InlineData("long", 20, null)]
    [InlineData("unheard", 10, "Level group 'unheard' is not registered in ProgressionExperienceConfig.")]
    [InlineData("", 10, "ProgressionExperienceConfig level group ID is not configured.")]
    public void The_server_can_only_choose_a_level_group_that_exists(string group, int loopStart, string? refusal)
    {
        var local = new ProgressionConfig { GroupID = "short", LoopStart = 10 };
        var part = new ProgressionExperienceConfig(
            local,
            new Dictionary<string, GroupLevelsConfig> { ["short"] = new(), ["long"] = new() }
        );
        var server = new ScriptedParameters(new ProgressionConfig { GroupID = group, LoopStart = 20 });

        var refusals = Log.CollectErrors(() => part.ReloadRemoteConfig("rich", server));

        Assert.Equal(refusal == null ? [] : [$"[RemoteConfig] ProgressionConfig:rich: {refusal}"], refusals);
        Assert.True(part.TryGet(ProgressionExperienceKey.Instance, out var progression));
        Assert.Equal(loopStart, progression!.LoopStart);
        Assert.NotNull(progression.Levels);
    }

    sealed class ScriptedParameters(ProgressionConfig config) : IRemoteConfigRepository
    {
        public bool TryGet<T>(string? key, out T? value)
        {
            value = key == "ProgressionConfig:rich" ? (T)(object)config : default;
            return value != null;
        }
    }
}
