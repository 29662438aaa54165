/*
 * Covers effects that span the whole level: the overflow warning, the configurable fade curves,
 * the fade between levels and the raising of layers. The session tests switch a state or start a
 * routine, step the host through a known number of frames, and read the resulting value. The curve
 * test needs no session, only a deserialized config.
 */
using System.Numerics;
using Kernel.Level;
using Kernel.Tests.Level;
using Kernel.Tests.Session;
using Kernel.View;

namespace Kernel.Tests.View;

public sealed class EffectsTests
{
    [Fact]
    public void The_conveyor_warns_as_long_as_it_is_nearly_full()
    {
        var data = new TestLevel();
        data.Container("0:1 1:0");
        using var session = new TestSession(data.Data).Begin();
        var warning = session.Get<ConveyorOverflowController>();
        var seconds = session.Level.ViewConfig.ConveyorRedLightDuration;

        session.Level.OverflowMode = true;
        Wait(seconds / 2);
        // The warning rises evenly at first, so half the duration gives about 0.5.
        Assert.InRange(warning.Value, 0.4f, 0.6f);
        Wait(seconds / 2);
        Assert.InRange(warning.Value, 0.95f, 1);
        Wait(seconds * MathF.PI); // the pulse's other end
        Assert.InRange(warning.Value, 0, 0.05f);
        Wait(seconds * MathF.PI);
        session.Level.OverflowMode = false;
        Wait(seconds + 0.1f);
        Assert.Equal(0, warning.Value);

        // Turns seconds into frames at 60 per second: 0.5 becomes 30 steps.
        void Wait(float time) => session.Host.Step((int)MathF.Round(time * 60));
    }

    [Fact]
    public void A_configured_curve_replaces_the_default_one()
    {
        var config = Json.Deserialize<ViewConfig>("""{"SeamlessFallInCurve": {"Keys": [{"Time": 0, "Value": 0.3}]}}""");
        // A curve with a single key has that key's value at any time, here 0.3 at 0.5.
        Assert.Equal(0.3f, config!.SeamlessFallInCurve.At(0.5f));
        // The JSON doesn't mention this curve, so it keeps its default, which gives 0.5 halfway.
        Assert.Equal(0.5f, config.SeamlessFallOutCurve.At(0.5f));
    }

    [Fact]
    public void The_level_fades_out_and_in_and_raises_its_layers()
    {
        var data = new TestLevel();
        data.Container("0:1 1:0");
        using var session = new TestSession(data.Data).Begin();
        var views = session.Get<ViewManager>();

        session.Host.Until(views.PlaySeamlessDisappear());
        Assert.Equal((0, false), (views.Scene.View.Alpha, session.Get<Kernel.Session.GameplayTimeManager>().IsStarted));
        session.Host.Until(views.PlaySeamlessAppear());
        Assert.Equal(1, views.Scene.View.Alpha);

        views.Scene.SetLayer(0, 3);
        session.Host.Step(10);
        // The second raise comes only 10 frames after the first. The final depth of 6 is the sum
        // of both, so neither may be lost.
        views.Scene.SetLayer(1, 3);
        session.Host.Step(60);
        Assert.Equal(new Vector3(0, 0, 6), views.Scene.Containers.Position);
    }
}
