using Game.Hints;
using Kernel.CoreFeatures;
using Kernel.Level;
using Xunit;

namespace Game.Tests.Boosters;

public sealed class CoreFeatureTests
{
    [Fact]
    public void A_failing_core_feature_does_not_hold_up_the_others()
    {
        using var player = new Player();
        var features = player.Host.Get<CoreFeaturesManager>();
        var sound = new Feature(fails: false);
        features.Register(new Feature(fails: true));
        features.Register(sound);
        features.Register(sound);
        player.Host.Tolerate("broken");

        player.EnterLevel();
        player.Host.Until(features.TryShowWinScreens());
        features.OnLevelExit();
        features.Unregister(sound);
        features.Unregister(sound);

        Assert.Equal(["init", "win", "exit", "dispose"], sound.Calls.TakeLast(4));
    }

    [Fact]
    public async Task A_hint_that_fails_to_load_leaves_its_place_free()
    {
        using var player = new Player();
        var hints = player.Get<HintManager>();
        var hint = new AssetHintModel(player.Level.ViewConfig.ReviveHint, HintRoots.HudBottom);
        player.Host.Expect("[HintManager]");

        Assert.False(await hints.TryShow(hint with { HintViewTemplate = new("missing") }));
        Assert.False(await hints.TryShow(new TextHintModel("trick.locked", HintRoots.HudBottom)));
        Assert.True(await hints.TryShow(hint));
        Assert.False(await hints.TryShow(hint));
        hints.Hide(hint);
        Assert.True(await hints.TryShow(hint));
    }

    sealed class Feature(bool fails) : ICoreFeature
    {
        public List<string> Calls { get; } = [];
        public ICoreFeatureConfig? Config => null;

        public bool LevelInit(LevelModel level) => Call("init");

        public void LevelExit() => Call("exit");

        public bool TryGetReward(bool multiplier, out RewardEntry entry)
        {
            entry = null!;
            return false;
        }

        public Task TryShowFeatureWinScreen() => Task.FromResult(Call("win"));

        public void Dispose() => Call("dispose");

        bool Call(string name)
        {
            Calls.Add(name);
            return fails ? throw new InvalidOperationException("broken") : true;
        }
    }
}
