/*
 * Shows emotions in a running game and checks which one comes, where it stands and that it goes
 * away. The first test goes through EmotionManager, which picks the template, and the second calls
 * EmotionController directly with a fixed one. Positions are compared in view coordinates, after
 * the root's own transform.
 */
using System.Numerics;
using Core.Animators;
using Game.Emotions;
using Kernel.View;
using Xunit;

namespace Game.Tests.Emotions;

public class EmotionTests
{
    [Fact]
    public void Emotions_rotate_stay_on_screen_and_leave()
    {
        using var player = new Player();
        var host = player.Host;
        string[] templates = [nameof(NiceEmotion), nameof(WowEmotion), nameof(GreatEmotion)];
        // With a chance of 1 each TryShow has to show something, so six calls give six names.
        var trigger = new EmotionTriggerSettings
        {
            Chance = 1,
            Emotions = [.. templates.Select(name => new EmotionItem { Template = name })],
        };
        var manager = new EmotionManager(new() { Triggers = [trigger] }, player.Get<EmotionController>());
        List<string> shown = [];
        for (var i = 0; i < 6; i++)
        {
            // The target lies far to the right and above the top edge. The emotion must be pushed
            // back until its top right corner meets that of the view.
            manager.TryShow(
                new(InGameEmotionTriggerType.ContainerRemoved, new AnimationTargetPoint(new Vector3(5000, -20, 0)))
            );
            host.Step(20);
            var view = host.Find<EmotionView>();
            shown.Add(view.GetType().Name);
            Assert.Equal(
                host.Canvas.ViewSize with
                {
                    Y = 0,
                },
                Vector2.Transform(view.Root.Size with { Y = 0 }, view.Root.ToView)
            );
            // Waits for the view to leave, so the next Find sees only the new one.
            host.Until(() => host.FindAll<EmotionView>().Count == 0, frames: 90);
        }
        // The order of the first three is free, but each template comes once. The next three must
        // repeat that order.
        Assert.Equal(templates.Order(), shown[..3].Order());
        Assert.Equal(shown[..3], shown[3..]);
    }

    [Theory, InlineData(720, 1280), InlineData(1366, 768)]
    public void An_emotion_leaves_the_blocks_in_view(int width, int height)
    {
        using var player = new Player();
        var host = player.Host;
        host.Resize(width, height);
        // Runs a frame after the resize, so the places are read from the new layout.
        host.Step();
        var places = player
            .Level.AllContainers.SelectMany(static container => container.Slots)
            .Select(player.PlaceOf)
            .ToList();

        var target = new AnimationTargetPoint(new Vector3(places[0], 0));
        player.Get<EmotionController>().Show(new EmotionModel(nameof(WowEmotion), target));
        host.Step(20);

        var view = host.Find<EmotionView>();
        // The target is itself one of these places, so the emotion has to stand beside it, in
        // portrait and in landscape.
        Assert.DoesNotContain(places, view.Root.Covers);
    }
}
