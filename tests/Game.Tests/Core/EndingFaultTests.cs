using Game.Core;
using Game.Core.UI;
using Game.Ports;
using Game.Quests;
using Xunit;

namespace Game.Tests.Core;

/// <summary>Whatever fails while a level ends is logged once, and the player can play on.</summary>
public sealed class EndingFaultTests
    : ICoinStreakManager,
        IInjectionProvider,
        IQuestTaskDispatcher,
        ILastChanceOfferProvider
{
    const int Level = 4;
    const string Fault = "broken on purpose";

    /// <summary>The service that throws.</summary>
    Type? _broken;

    bool ICoinStreakManager.IsAvailable => false;
    float ICoinStreakManager.Multiplier => 1;

    [Theory]
    [InlineData(LevelStatus.Win, typeof(ICoinStreakManager), "level_win")]
    [InlineData(LevelStatus.Win, typeof(IQuestTaskDispatcher), "level_win")]
    [InlineData(LevelStatus.Loss, typeof(IInjectionProvider), "level_loss")]
    [InlineData(LevelStatus.Exit, typeof(IQuestTaskDispatcher), "level_exit")]
    public void The_player_arrives_home(LevelStatus status, Type service, string result)
    {
        using var player = Player.InLevel(Level, Install);
        player.Host.Expect(Fault);
        _broken = service;
        player.Lives.RecoverLives(); // With a life at stake, an exit asks first.
        var ending = status switch
        {
            LevelStatus.Win => player.WinLose.Win("test"),
            LevelStatus.Loss => player.WinLose.Lose("test"),
            _ => player.WinLose.Exit("test"),
        };
        ending.Forget();
        player.WaitForHome();
        _broken = null;
        player.WaitForLevel();

        Assert.Equal([result], player.Results);
        Assert.Equal(status == LevelStatus.Win ? Level : Level - 1, player.Level.GameParams!.LevelId);
    }

    [Fact]
    public void Without_its_last_chance_a_jam_is_lost_at_once()
    {
        using var player = Player.InLevel(Level, Install);
        player.Host.Expect(Fault);
        _broken = typeof(ILastChanceOfferProvider);
        player.Jam();
        player.WaitFor("level.lost.name");
        player.Host.Click("level.lost.again");
        player.WaitForLevel();
    }

    IReadOnlyList<RewardEntry> ICoinStreakManager.MultiplyRewards(IReadOnlyList<RewardEntry> rewards) =>
        Pass<ICoinStreakManager, IReadOnlyList<RewardEntry>>(rewards);

    float ICoinStreakManager.GetNextMultiplier(ItemReference item) => 1;

    int ICoinStreakManager.GetAmount(ItemReference itemReference, int amount) => amount;

    (RewardEntry Entry, float Multiplier) ICoinStreakManager.MultiplyReward(RewardEntry reward) => (reward, 1);

    IEnumerable<IUIModuleInjection> IInjectionProvider.GetInjections(string context) =>
        context == LoseRoots.Modules ? Pass<IInjectionProvider, IUIModuleInjection[]>([]) : [];

    void IQuestTaskDispatcher.DispatchResult(IQuestResult result) => Pass<IQuestTaskDispatcher, IQuestResult>(result);

    IUIModuleInjection? ILastChanceOfferProvider.GetInjection(LastChanceTooltipContentInjection content) =>
        Pass<ILastChanceOfferProvider, IUIModuleInjection?>(null);

    void Install(DependencyContainer project)
    {
        project.Bind(this, typeof(ICoinStreakManager), typeof(IInjectionProvider)).OnlyFor<WinLoseManager>();
        project.Bind(this, typeof(IQuestTaskDispatcher)).OnlyFor<GameplayProgression>();
        project.Bind(this, typeof(ILastChanceOfferProvider)).OnlyFor<PreLoseGameController>();
    }

    T Pass<TService, T>(T value) => _broken == typeof(TService) ? throw new InvalidOperationException(Fault) : value;
}
