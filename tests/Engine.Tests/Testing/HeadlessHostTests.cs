using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests;

public class HeadlessHostTests
{
    [Fact]
    public void Unexpected_and_missing_errors_fail_the_test()
    {
        var noisy = new HeadlessHost();
        Log.Error("[Demo] broken");
        Assert.Contains("[Demo] broken", Assert.Throws<InvalidOperationException>(noisy.Dispose).Message);

        var quiet = new HeadlessHost();
        quiet.Expect("broken");
        quiet.Expect("never said");
        Log.Error("[Demo] broken");
        Assert.Contains("never said", Assert.Throws<InvalidOperationException>(quiet.Dispose).Message);
    }

    [Fact]
    public void Tasks_advance_with_the_test_clock()
    {
        using var host = new HeadlessHost(c => c.Bind<Counting>());
        var before = host.Clock.UtcNow;

        host.Until(host.Loop.Delay(0.5f));

        Assert.Equal(0.5, (host.Clock.UtcNow - before).TotalSeconds, 0.05);
        Assert.Equal(host.Loop.Frame.Number, host.Get<Counting>().Ticks);
        Assert.True(Directory.Exists(host.Get<IPlatform>().DataFolder));
    }

    [Fact]
    public void A_device_outlives_the_game()
    {
        using var device = new TestDevice();
        using (var first = new HeadlessHost(device: device))
        {
            first.Get<ISettings>().Set("volume", 0.5f);
            File.WriteAllText(Path.Combine(first.Get<IPlatform>().DataFolder, "save"), "7");
        }
        using var second = new HeadlessHost(device: device);

        Assert.Equal(0.5f, second.Get<ISettings>().GetFloat("volume"));
        Assert.Equal("7", File.ReadAllText(Path.Combine(second.Get<IPlatform>().DataFolder, "save")));
    }

    [Fact]
    public void A_wait_in_vain_says_for_what_and_what_is_on_screen()
    {
        using var host = new HeadlessHost();
        var window = new WindowFrame("The title") { new Button("The answer") };
        host.Canvas.Add(window);

        var failure = Assert.Throws<TimeoutException>(() => host.Until(() => window.IsDestroyed, frames: 2));

        var lines = failure.Message.ReplaceLineEndings("\n").Split('\n');
        Assert.Equal("Still false after 2 frames: window.IsDestroyed", lines[0]);
        Assert.Equal("Windows: WindowFrame", lines[1]);
        Assert.Contains("\"The answer\"", lines[2]);
    }

    sealed class Counting : ITick
    {
        public int Ticks { get; private set; }

        public void Tick(float dt) => Ticks++;
    }
}
