using Kernel.Level;
using Kernel.Mechanics.MysteryBlocks;
using Kernel.Session;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.Mechanics;

/// <summary>Plays the levels of the container mechanics in a real session, with all animations.</summary>
public class ContainerLevelTests
{
    public static TheoryData<string> Levels => [.. ContainerLevels.Names];

    [Theory, MemberData(nameof(Levels))]
    public void The_level_is_won_and_leaves_no_views_behind(string name)
    {
        foreach (var isMirrored in (bool[])[false, true])
        {
            var data = ContainerLevels.Create(name);
            data.Flip(isMirrored, false);
            using var session = new TestSession(data).Begin();

            Win(session);
            session.Host.Until(() => session.Graph.Describe() == "");

            Assert.Empty(OrphanedViews(session));
        }
    }

    [Theory, MemberData(nameof(Levels))]
    public void A_restart_during_a_removal_leaves_a_fresh_level(string name)
    {
        using var session = new TestSession(ContainerLevels.Create(name)).Begin();
        var (views, containers) = (session.Get<ViewManager>().Views.Count, session.Level.Containers);
        Play(session, () => session.Level.Containers < containers);
        session.Host.Step(50);

        var next = new GameParams(0, GameParams.SEAMLESS_TRANSITION_SOURCE);
        session.Host.Until(session.Get<GameplayManager>().OnSeamlessTransitionStart(next));
        session.Host.Until(session.Get<GameplayManager>().OnSeamlessTransitionEnd(next));
        session.DispatchReady();
        session.Begin();

        Assert.Equal(views, session.Get<ViewManager>().Views.Count);
        Win(session);
    }

    internal static void Play(TestSession session, Func<bool> until)
    {
        const int MaxFrames = 20_000;
        for (var frame = 0; !until(); frame++)
        {
            if (frame == MaxFrames)
                Assert.Fail($"Stuck: {Describe(session.Level)}");
            if (TidyPlayer.Choose(session.Level, session.Get<ViewManager>(), session.Get<TapHandler>()) is { } slot)
                session.Tap(slot.ID);
            session.Host.Step();
            AssertBlockedStates(session.Level);
            if (session.Graph.Describe() == "")
                Assert.Empty(OrphanedViews(session));
        }
    }

    /// <summary>Asserts that what lies in the slots knows whether it is blocked.</summary>
    static void AssertBlockedStates(LevelModel level)
    {
        foreach (var container in level.AllContainers)
        foreach (var slot in container.Slots)
        foreach (var feature in slot.Features.OfType<ISlotFeature>())
        {
            var isBlocked = level.IsHidden(container) || feature is not IBlockerFeature && !slot.IsAvailable;
            Assert.True(
                feature.IsBlocked == isBlocked,
                $"{container.ID} {(isBlocked ? "closed" : "opened")} without UpdateContainerUnlockState"
            );
        }
    }

    static void Win(TestSession session)
    {
        Play(session, () => session.Level.Locked != LockedValue.None);
        Assert.True(session.Level.Locked == LockedValue.Win, Describe(session.Level));
    }

    static string Describe(LevelModel level)
    {
        var closed = level
            .GetFeatures<IContainerBlocker>()
            .Where(blocker => blocker.IsActive)
            .Select(blocker => $"{blocker.OwnerID} has a {blocker.GetType().Name}");
        var mysterious = level
            .AllContainers.Where(container =>
                level.IsInPlay(container) && container.Slots.Exists(slot => slot.Block is BlockMysteryModel)
            )
            .Select(container => $"{container.ID} is open but has mystery blocks");
        return string.Join(" | ", [Replay.Describe(level), .. closed, .. mysterious]);
    }

    static IEnumerable<string> OrphanedViews(TestSession session) =>
        session
            .Get<ViewManager>()
            .Views.Where(view => !session.Level.TryGetModel(view.ModelID, out _))
            .Select(view => view.GetType().Name);
}
