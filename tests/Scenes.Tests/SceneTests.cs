/*
 * Runs whole scenes without a window and checks that they draw, keep their layout, do not allocate
 * while running and repaint correctly. Each test opens a scene in a HeadlessHost, brings it to the
 * state of interest by stepping or waiting, and then inspects pixels, elements or allocated bytes.
 * The scenes to play come from TestScene.All and are looked up again by name.
 */
using Core.GameStates;
using Core.UI;
using Engine;
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Core.UI;
using SkiaSharp;
using Xunit;

namespace Scenes.Tests;

public class SceneTests
{
    /// <summary>
    /// Passing names instead of scenes gives every scene a test case of its own that can be read in
    /// the results.
    /// </summary>
    public static IEnumerable<TheoryDataRow<string>> Names =>
        TestScene.All().Select(scene => new TheoryDataRow<string>(scene.Name));

    /// <summary>Every scene can be drawn, stepped and used without logging an error.</summary>
    [Theory, MemberData(nameof(Names))]
    public void Every_scene_plays(string name)
    {
        var scene = TestScene.All().Single(e => e.Name == name);
        using var host = new HeadlessHost(scene.Open);
        var pictures = 0;

        scene.Play(host, _ =>
        {
            pictures++;
            Assert.True(host.Pixels().Distinct().Count() > 100, $"{name} is almost blank");
        });

        // A scene that never takes a picture would skip the check in the callback and pass unseen.
        Assert.True(pictures > 0);
    }

    /// <summary>Otherwise all its pictures are baked a second time, in the frame that shows them.</summary>
    [Fact]
    public void A_win_is_first_drawn_in_the_size_that_it_keeps()
    {
        using var host = new HeadlessHost(new ResultsTestScene().Open);
        host.Canvas.WindowSize = new(1920, 1080);
        host.Until(() => host.Get<IGameStateHolder>().CurrState == typeof(CoreState));
        // The state is already current while the switch to it still runs, so both waits are needed
        // before the window is shown.
        host.Until(() => !host.Get<IGameStateManager>().IsSwitching);
        host.Get<WindowManager>().Show(ResultsTestScene.Won());
        host.Until(() => host.FindAll<Celebration>().Any());

        var first = Zoom();
        host.Step(60);

        // A zoom of 1 would mean that the window's size had not been applied, and the comparison
        // below would prove nothing.
        Assert.NotEqual(1, first);
        Assert.Equal(first, Zoom(), tolerance: 0.01f);

        float Zoom()
        {
            // Brings the layout up to date, so the zoom read is the one of this moment.
            host.Canvas.Refresh();
            return host.Find<Celebration>().Elements.First().Zoom;
        }
    }

    [Fact]
    public void A_running_conveyor_does_not_allocate()
    {
        using var host = new HeadlessHost(new BusyLevelTestScene().Open);
        using var recorder = new SKPictureRecorder();
        // The steps and the first drawing fill whatever is created once, which keeps it out of the
        // measurements.
        host.Step(60);
        Draw();

        Assert.Equal(0, Allocations.Of(() => host.Step(600)));
        // Recording a picture creates a few managed SkiaSharp wrappers, so drawing gets a small
        // allowance while stepping gets none.
        Assert.InRange(Allocations.Of(Draw), 0, 6 * 1024);

        void Draw()
        {
            host.Host.Draw(recorder.BeginRecording(new(0, 0, 540, 960)), new(540, 960));
            recorder.EndRecording().Dispose();
        }
    }

    /// <summary>Repainting only the changed regions gives the same picture as a full repaint.</summary>
    [
        Theory,
        InlineData("busylevel"),
        InlineData("veil"),
        InlineData("renderers"),
        InlineData("parts"),
        InlineData("windows", 480, 270)
    ]
    public void Partial_repaints_match_a_full_repaint(string name, int width = 270, int height = 480)
    {
        using var host = new HeadlessHost(TestScene.All().Single(e => e.Name == name).Open);
        using var memory = new SKBitmap(width, height, SKColorType.Bgra8888, SKAlphaType.Premul);
        // The frames paint straight into the bitmap, which is kept for all rounds. A region that
        // should have been repainted but was not still shows its old colors and differs from the
        // full picture.
        using var frames = new PaintedFrames(width, height, memory.GetPixels(), memory.RowBytes);

        for (var i = 0; i < 20; i++)
        {
            host.Step(2);
            frames.Paint(host.Host);
            var painted = Array.ConvertAll(memory.Pixels, color => color.ToColor());
            // Skia filters in steps of a sixteenth of a texel, so a channel may differ by 16 for each axis.
            Assert.Equal(
                0,
                host.Pixels(width, height).Zip(painted).Count(pair => Distance(pair.First, pair.Second) > 32)
            );
        }

        // The largest difference in any one channel, without alpha: (10, 20, 30) and (12, 50, 30)
        // are 30 apart, which is still accepted.
        static int Distance(Color a, Color b) =>
            Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B)));
    }
}
