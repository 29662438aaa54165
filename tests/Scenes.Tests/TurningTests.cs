/*
 * Turns the window between wide and tall while scenes play, and checks that every part is where it
 * belongs. Play opens a scene in a given window and calls back at each picture. There the tests
 * call Show, which sets a size, steps once and returns the centers of all visible parts. These are
 * compared between successive frames, or between runs that were opened in different windows.
 */
using System.Numerics;
using Core.Fly;
using Core.Items;
using Engine;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Scenes.Tests;

public class TurningTests
{
    const float Tolerance = 12;

    static readonly Vector2 Wide = new(1280, 720),
        Tall = new(720, 1280);

    /// <summary>The first frame after the window was turned shows everything in its place, whatever moves or points.</summary>
    [
        Theory,
        InlineData("tutorials"),
        InlineData("rewards"),
        InlineData("results"),
        InlineData("shop"),
        InlineData("winstreak"),
        InlineData("leagues")
    ]
    public void Nothing_jumps_after_the_window_was_turned(string name)
    {
        var jumps = new HashSet<string>();
        Play(name, Tall, (host, shot) =>
        {
            foreach (var size in (ReadOnlySpan<Vector2>)[Wide, Tall])
            {
                // ToArray makes the three steps happen here, once and in order, before any are
                // compared.
                var frames = Enumerable.Range(0, 3).Select(_ => Show(host, size)).ToArray();
                // A part may move, but its first move must not be far larger than its next. Moving
                // 10 and then 10 is allowed, as 10 < 12 + 20; moving 40 and then 1 is a jump, as
                // 40 > 12 + 2. Parts missing from a later frame are not judged.
                foreach (var (part, at) in frames[0])
                    if (
                        frames[1].TryGetValue(part, out var next)
                        && frames[2].TryGetValue(part, out var last)
                        && Vector2.Distance(at, next) > Tolerance + 2 * Vector2.Distance(next, last)
                    )
                        jumps.Add($"{shot}: {PathOf(part.Object)} from {at} to {next}");
            }
        });
        Assert.Empty(jumps);
    }

    /// <summary>A screen that was opened in one form of window looks in the other as if it had been opened there.</summary>
    [Theory, InlineData("mail"), InlineData("lastchance"), InlineData("positions"), InlineData("stepslimit")]
    public void A_turned_window_leaves_nothing_behind(string name)
    {
        foreach (var (opened, shown) in new[] { (Tall, Wide), (Wide, Tall) })
        {
            // The two recordings come from separate hosts, so parts are matched by picture, path
            // and number instead of by object. Parts found in only one of them are skipped.
            var turned = Record(opened, shown);
            foreach (var (part, at) in Record(shown, shown))
                if (turned.TryGetValue(part, out var other))
                    Assert.True(Vector2.Distance(at, other) < Tolerance, $"{part} is at {other} instead of {at}");
        }

        Dictionary<string, Vector2> Record(Vector2 opened, Vector2 shown)
        {
            var all = new Dictionary<string, Vector2>();
            Play(name, opened, (host, shot) =>
            {
                // This first frame is thrown away, which gives the layout one more step to settle.
                Show(host, shown);
                // Items in flight keep the side to which their path bends.
                var settled = Show(host, shown)
                    .Where(part => part.Key.Object.FindInParents<ProjectileItemView>() == null);
                // Parts with the same path are told apart by their order, as #0, #1 and so on.
                // Without the number the last would overwrite the others.
                foreach (var part in settled.ToLookup(part => PathOf(part.Key.Object), part => part.Value))
                foreach (var (twin, at) in part.Index())
                    all[$"{shot}: {part.Key}#{twin}"] = at;
                // Turns back, so the scene plays on in the window in which it was opened.
                Show(host, opened);
            });
            return all;
        }
    }

    [Fact]
    public void Coins_land_on_a_counter_in_view_though_the_window_is_turned_meanwhile()
    {
        var turned = 0;
        Play("quests", Wide, (host, shot) =>
        {
            // Pictures without a counter in front are passed over; the check at the end makes sure
            // that not all were.
            if (!Counters().Any())
                return;
            Show(host, Tall);
            Assert.True(Counters().Any(counter => IsVisible(counter)), $"{shot}: the coins' counter is gone");
            Show(host, Wide);
            turned++;

            IEnumerable<ItemWidget> Counters() => host.FindAll<ItemWidget>().Where(counter => counter.IsInFront);
        });
        Assert.True(turned > 0);
    }

    static void Play(string name, Vector2 size, Action<HeadlessHost, string> look)
    {
        var scene = TestScene.All().Single(scene => scene.Name == name);
        using var host = new HeadlessHost(scene.Open);
        // Set before playing, so the scene's first step already has this size.
        host.Canvas.WindowSize = size;
        scene.Play(host, shot => look(host, shot));
    }

    /// <summary>Steps once and returns the centers of all that is drawn.</summary>
    static Dictionary<Element, Vector2> Show(HeadlessHost host, Vector2 size)
    {
        // The order matters: the step reacts to the new size, the refresh updates the layout, and
        // only then are positions read.
        host.Canvas.WindowSize = size;
        host.Step();
        host.Canvas.Refresh();
        return host.FindAll<Element>()
            .Where(element => element is IDrawn && IsVisible(element))
            .ToDictionary(element => element, element => Vector2.Transform(element.Size / 2, element.ToView));
    }

    /// <summary>
    /// One group with an alpha of 0 hides all that is inside it, so the whole chain of parents is
    /// checked. Null means that the top was passed.
    /// </summary>
    static bool IsVisible(Element? element) => element == null || (element.Alpha > 0 && IsVisible(element.ParentGroup));

    static string PathOf(SceneObject o) => o.Parent == null ? o.Name : $"{PathOf(o.Parent)}/{o.Name}";
}
