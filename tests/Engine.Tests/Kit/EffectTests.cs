using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Engine.Tests.Kit;

public sealed class EffectTests : IDisposable
{
    readonly HeadlessHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Typing_steps_by_whole_characters_and_turning_it_off_restores_the_text()
    {
        var label = new Label(TextKey.Literal("ae\u0301c"), TextKind.Title);
        _host.Canvas.Add(label);
        _host.Step();
        var whole = _host.Pixels();
        var typing = label.Object.Add(new TextAnimator());
        var steps = new List<int>();
        for (var i = 0; i < 6; i++)
        {
            _host.Step(i == 0 ? 9 : 18);
            steps.Add(typing.Index);
        }
        Assert.Equal([0, 1, 2, 3, 0, 1], steps);
        Assert.NotEqual(whole, _host.Pixels());
        typing.IsOn = false;
        Assert.Equal(whole, _host.Pixels());
    }

    [Theory, InlineData(null, 1, 0.5f, 4), InlineData(1, 1, 0.5f, 6), InlineData(null, 2, 0.75f, 4)]
    public void A_sheet_picks_its_frame_by_age(int? row, int cycles, float age, int frame) =>
        Assert.Equal(frame, new SheetAnimation(new Sprite[8], 4) { Row = row, CycleCount = cycles }.FrameAt(age));
}
