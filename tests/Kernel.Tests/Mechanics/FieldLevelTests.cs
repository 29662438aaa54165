using Kernel.Level;
using Kernel.Session;
using Kernel.Tests.Level;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

public sealed class FieldLevelTests
{
    public static TheoryData<string> Names => [.. FieldLevels.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void The_level_can_be_won_and_leaves_no_views_behind(string name)
    {
        using var session = new TestSession(FieldLevels.Create(name)).Begin();

        session.PlayToEnd();
        session.Settle();

        Assert.Equal(LockedValue.Win, session.Level.Locked);
        Assert.All(session.Get<ViewManager>().Views, view =>
            Assert.True(session.Level.TryGetModel(view.ModelID, out _), view.GetType().Name)
        );
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void A_restart_in_mid_animation_starts_clean(string name)
    {
        using var session = new TestSession(FieldLevels.Create(name)).Begin();
        var views = session.Get<ViewManager>();
        var (start, viewCount) = (session.Describe<ISlot>(), views.Views.Count);
        var gameplay = session.Get<GameplayManager>();

        session.Settle();
        session.Get<TapHandler>().Tap(FieldPlayer.Choose(session.Level, views, session.Get<TapHandler>())!, default);
        session.Host.Step(12);
        session.Host.Until(gameplay.OnSeamlessTransitionStart(new(0, GameParams.SEAMLESS_TRANSITION_SOURCE)));
        session.Host.Until(gameplay.OnSeamlessTransitionEnd(session.Level.GameParams!));
        session.DispatchReady();
        session.Begin();

        Assert.Equal((start, viewCount), (session.Describe<ISlot>(), views.Views.Count));
        session.PlayToEnd();
        Assert.Equal(LockedValue.Win, session.Level.Locked);
    }

    [Theory]
    [InlineData("bomb", "has no lifetime")]
    [InlineData("tower", "shares its cell with another slot")]
    [InlineData("picture", "shares its cell with another slot")]
    public void A_broken_record_is_named(string name, string problem)
    {
        var data = FieldLevels.Create(name);
        data.BombColors.ForEach(bomb => bomb.Lifetime = 0);
        data.TowerSlots.ForEach(slot => slot.Coord = default);
        data.PictureSlots.ForEach(slot => slot.Coord = default);

        var error = Assert.Throws<InvalidDataException>(() => TestLevel.Load(data));

        Assert.Matches($@"^\[LevelData\] \w+Data \d+ {problem}$", error.Message);
    }
}
