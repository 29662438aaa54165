/*
 * Shows on a timeline how an animation graph runs, with one lane for each object and a tone for
 * each state. Build lays out the canvas and starts a move at once; the buttons replay it, start a
 * graph that fails, or clear the timeline. Play does the same without a user and takes a picture
 * of the running, the finished and the failed graph.
 */
using Engine;
using Engine.Graphics;
using Engine.Testing;

namespace Scenes.Animations;

public sealed class AnimationsExhibit : Exhibit
{
    public override string About => "a move's animations on a live timeline: what waits, plays and is done, object by object";

    /// <summary>
    /// Work refers to these lanes by index: 0 is the tray, 1 and 2 are the blocks, 3 is the
    /// unloader and 4 the belt.
    /// </summary>
    readonly Timeline _timeline = new("Tray", "Red block", "Blue block", "Unloader", "Belt");

    public override void Build(Container services)
    {
        var canvas = services.Get<Canvas>();
        canvas.Add(new Backdrop());
        canvas.Add(new Column
        {
            new Plate("Animation graph"),
            _timeline,
            new Row { Key("waits", Timeline.Waiting), Key("plays", Timeline.Playing), Key("done", Timeline.Done), Key("cut short", Timeline.Aborted) },
            new Wrap { new Button("Play a move", Move), new Button("One that fails", Fail, Theme.Brand), new Button("Clear", _timeline.Clear, Theme.Stop) },
        });
        Move();
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Step(60);
        shoot("-playing");
        // All the work of a move adds up to 4.9 s, or 294 steps, so after 300 steps it is done
        // even if nothing overlapped.
        host.Step(240);
        shoot("-done");
        _timeline.Clear();
        Fail();
        // The flight and the failing work last 1.4 s together, or 84 steps, so the failure is in
        // the picture.
        host.Step(110);
        shoot("-failed");
    }

    static Element Key(string what, Tone tone) => new Badge(what, tone);

    /// <summary>Two blocks hop out of their tray into the line, one rides on, and the tray says goodbye.</summary>
    void Move() => _timeline.Play(graph =>
    {
        var blocks = graph.AddGroup("blocks");
        blocks.Add("fly", _timeline.Work(0.8f, 1));
        blocks.Add("fly", _timeline.Work(1.1f, 2));
        graph.Add("bounce", _timeline.Work(0.4f, 1, 3));
        graph.Add("ride on", _timeline.Work(0.9f, 1, 4));
        graph.Add("react", _timeline.Work(0.5f, 0));
        // The first name must be that of the group added above, since the result may be null and
        // is used unchecked.
        graph.AddGroupAfter("blocks", "after", Kernel.Animations.GraphAnimBuilderOptions.SequentialPlaying)!.Add("leave", _timeline.Work(0.7f, 0));
        graph.AddBarrier();
        graph.Add("next", _timeline.Work(0.5f, 2, 3));
    });

    void Fail() => _timeline.Play(graph =>
    {
        graph.Add("fly", _timeline.Work(0.8f, 1));
        // The two works that follow share the unloader's or the blue block's lane with this one,
        // so the timeline shows what a failure does to them.
        graph.Add("breaks", _timeline.Work(0.6f, 1, 2, 3, fails: true));
        graph.Add("ride on", _timeline.Work(0.9f, 3, 4));
        graph.Add("react", _timeline.Work(0.5f, 2));
    });
}
