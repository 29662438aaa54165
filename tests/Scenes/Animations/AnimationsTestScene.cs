/*
 * Shows a Timeline of five rows with a colour legend and three buttons, and plays scripted
 * animation graphs on it. Build ends by starting one move, so a graph is already running when Play
 * begins to step frames and take pictures. Move and Fail only describe their graphs; the Timeline
 * creates the animations, times them and draws them.
 */
using Engine.Graphics;
using Engine.Testing;
using Kernel.Animations;

namespace Scenes.Animations;

public sealed class AnimationsTestScene : TestScene
{
    public override string About =>
        "a move's animations on a live timeline: what waits, plays and is done, object by object";

    Timeline _timeline = null!;

    public override void Build(DependencyContainer services)
    {
        var canvas = services.Get<Canvas>();
        // The order of these names fixes the row numbers used in Move and Fail: 0 is the tray, 1
        // and 2 are the blocks, 3 is the unloader and 4 is the belt.
        _timeline = new("Tray", "Red block", "Blue block", "Unloader", "Belt");
        canvas.Add(new Backdrop());
        var column = new Column
        {
            new Plate("Animation graph"),
            _timeline,
            new Row
            {
                new Badge("waits", Timeline.Waiting),
                new Badge("plays", Timeline.Playing),
                new Badge("done", Timeline.Done),
                new Badge("cut short", Timeline.Aborted),
            },
            new Wrap
            {
                new Button("Play a move", Move),
                new Button("One that fails", Fail, Theme.Brand),
                new Button("Clear", _timeline.Clear, Theme.Stop),
            },
        };
        column.Place = Place.Fill(40, 50, 40, 40);
        column.Align = Align.Stretch;
        column.Gap = 40;
        canvas.Add(column);
        Move();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("-playing");
        host.Step(240);
        shoot("-done");
        // Timeline.Play keeps the old bars while anything in the graph is locked, so the graph is
        // emptied before the failing move to give it a fresh chart.
        _timeline.Clear();
        Fail();
        host.Step(110);
        shoot("-failed");
    }

    /// <summary>Two blocks leave their container for the unloader, one moves on, and the container leaves.</summary>
    void Move() =>
        _timeline.Play(graph =>
        {
            graph.Add("react", _timeline.Work(0.5f, 0));
            var blocks = graph.AddGroup("blocks");
            blocks.Add("fly", _timeline.Work(0.8f, 1));
            blocks.Add("fly", _timeline.Work(1.1f, 2));
            graph.Add("bounce", _timeline.Work(0.4f, 1, 3));
            graph.Add("ride on", _timeline.Work(0.9f, 1, 4));
            // The result is nullable and used unchecked, so the name here must match the group
            // added above.
            graph
                .AddGroupAfter("blocks", "after", GraphAnimBuilderOptions.SequentialPlaying)!
                .Add("leave", _timeline.Work(0.7f, 0));
            graph.AddBarrier();
            graph.Add("next", _timeline.Work(0.5f, 2, 3));
        });

    void Fail() =>
        _timeline.Play(graph =>
        {
            graph.Add("fly", _timeline.Work(0.8f, 1));
            // Holds rows 1 to 3 when it aborts. Both later animations share a row with it, 3 and
            // 2, so the picture shows what an abort does to work queued behind it.
            graph.Add("breaks", _timeline.Work(0.6f, fails: true, 1, 2, 3));
            graph.Add("ride on", _timeline.Work(0.9f, 3, 4));
            graph.Add("react", _timeline.Work(0.5f, 2));
        });
}
