/*
 * Tests the pipe's movement, its spawning and speed rules, its memory use, and the splines and
 * lines that it follows. Most tests build a TestPipe, run it for some simulated seconds and
 * compare the items' positions or the model's state. Times are multiples of its 0.125 s tick,
 * which lets exact numbers be expected. The spline and spring tests use those classes directly.
 */
using Engine.Testing;
using Kernel.Pipes;

namespace Kernel.Tests.Pipes;

public sealed class PipeTests
{
    [Fact]
    public void Items_enter_one_by_one_and_overflow_stops_the_pipe()
    {
        var pipe = new TestPipe(length: 3, items: 5);
        pipe.Run(seconds: 1);
        // An item has a radius of 0.5 and so takes up a length of 1, which puts neighbouring
        // centers 1 apart.
        Assert.Equal([0.5f, 1.5f], pipe.Places);

        pipe.Run(seconds: 5);
        Assert.Equal((PipeState.Overflow, 3), (pipe.Model.State, pipe.Places.Count));
        // A pipe of length 3 holds three items, and the fourth makes it overflow. The counter then
        // stands still at 13 ticks of 0.125 s, although 6 s were run.
        Assert.Equal(1.625f, pipe.Model.TotalTicks);
    }

    [Fact]
    public void A_rollback_hides_the_head_and_holds_spawning_until_it_has_relaxed()
    {
        var pipe = new TestPipe(length: 3, items: 5);
        pipe.Run(seconds: 1);
        pipe.Model.Rollback(0.5f);
        pipe.Run(seconds: 0.5f);
        // The first item in the list was at 0.5, nearest to the start, and the rollback pulls it
        // out of view.
        Assert.Equal([false, true], pipe.Model.GetItems().Select(item => item.IsShown));

        pipe.Run(seconds: 0.375f);
        // The spring is back at 0 after 0.875 s in all, and only then does the third item enter.
        Assert.Equal(0, pipe.Model.SpawnSpring.Radius);
        pipe.Run(seconds: 0.5f);
        Assert.Equal([0.5f, 1.5f, 2.5f], pipe.Places);
    }

    [Fact]
    public void Gaps_keep_the_layout_then_share_the_expansion()
    {
        var pipe = new TestPipe(length: 20, items: 3);
        pipe.Run(seconds: 1.5f);
        var model = pipe.Model;
        Assert.True(model.IsFreeMode);
        model.RemoveSections(model.GetItems().Take(2), addHollow: true);
        // Hollow sections take the place of the removed items, so three radii of 0.5 still add up
        // to 1.5 and the rest does not jump.
        Assert.Equal(1.5f, model.Sections.Sum(section => section.Radius));

        pipe.Run(seconds: 0.25f);
        // Both gaps shrink at once, each from 0.5 to 0.25 in a quarter of a second. After as long
        // again they reach 0 and are removed.
        Assert.Equal([0.25f, 0.25f], model.GetItems<IPipeHollowSection>().Select(gap => gap.Radius));
        pipe.Run(seconds: 0.25f);
        Assert.Empty(model.GetItems<IPipeHollowSection>());
    }

    [Fact]
    public void Only_the_strongest_modifier_of_each_source_applies()
    {
        var spring = new SpawnSpring(10, 1);
        var factor = 3f;
        spring.AddSpeedModifier(new SpeedMultModifier(2, SpeedModificationSource.Trick));
        spring.AddSpeedModifier(new SpeedDynamicModifier(() => factor, SpeedModificationSource.Trick));
        spring.AddSpeedModifier(new SpeedAddModifier(1, SpeedModificationSource.Boss));
        // Of the two Trick modifiers only the 3 counts. Once the factor falls to 0.5, the fixed 2
        // is stronger, and 60 * 2 / 3 gives 40. The function is read again on each access, since
        // nothing is added in between.
        Assert.Equal(60, spring.GrowSpeed);
        factor = 0.5f;
        Assert.Equal(40, spring.GrowSpeed);
        // Removal goes by source and drops both Trick modifiers at once.
        spring.RemoveSpeedModifier(SpeedModificationSource.Trick);
        Assert.Equal(10, spring.GrowSpeed);
    }

    [Fact]
    public void A_tick_with_200_items_allocates_nothing()
    {
        var pipe = new TestPipe(length: 1000, items: 200);
        pipe.Model.SpawnSpring.AddSpeedModifier(new SpeedMultModifier(2, SpeedModificationSource.User));
        pipe.Model.SpawnSpring.AddSpeedModifier(new SpeedAddModifier(1, SpeedModificationSource.Boss));
        // The warm-up brings in all 200 items, so neither spawning nor growing lists counts in the
        // measured second.
        pipe.Run(seconds: 30);

        Assert.Equal(0, Allocations.Of(() => pipe.Run(seconds: 1)));
        // Places builds a new list, so it is read only after the measurement.
        Assert.Equal((PipeState.Ready, 200), (pipe.Model.State, pipe.Places.Count));
    }

    [Fact]
    public void Equal_steps_along_a_bend_are_equally_long()
    {
        var spline = new Spline();
        foreach (var knot in new Vector3[] { new(0, 0, 0), new(2, 0, 0), new(6, 2, 0), new(6, 12, 0) })
            spline.Add(knot, TangentMode.Smooth);

        // The knots are 2, about 4.5 and 10 apart, so a plain curve parameter would give uneven
        // steps. The tolerance also covers a chord being shorter than its arc.
        Assert.All(Enumerable.Range(0, 50), i =>
            Assert.Equal(
                spline.Length / 50,
                Vector3.Distance(spline.EvaluatePosition(i / 50f), spline.EvaluatePosition((i + 1) / 50f)),
                0.01f
            )
        );
    }

    [Fact]
    public void Lines_follow_their_splines_and_have_at_least_two_points()
    {
        var track = new TestTrack();
        var splines = new Spline[] { new(), new() };
        Array.ForEach(splines, track.SplineContainer.Add);
        track.SplineRenderer.Settings = new(Color.White, Subdivisions: 1);
        track.Initialize();
        var lines = track.SplineContainer.Object.Children;
        // Each spline has its own line object, which stays inactive while the spline has no two
        // points to join.
        Assert.Equal([false, false], lines.Select(line => line.IsActiveSelf));

        splines[0].Add(Vector3.Zero, TangentMode.Linear);
        splines[0].Add(Vector3.UnitX, TangentMode.Linear);
        track.SplineContainer.RemoveAt(1);
        track.SplineRenderer.UpdateSplineLines();
        // The update also drops the line of the removed spline, leaving a single child.
        Assert.True(Assert.Single(lines).IsActiveSelf);
        Assert.Equal([Vector2.Zero, Vector2.UnitX], lines[0].Get<LineRenderer>()!.Points);
    }
}
