/*
 * Plays a bingo event from its start window to the prize, then shows the finish window. Cells are
 * completed through the model while the board is closed, so the animations run when the widget
 * opens it again. Play waits for a visible sign of each animation before it counts frames, which
 * keeps the pictures at the same moment.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Events.Bingo;
using Game.Meta.LiveOps;

namespace Scenes;

public sealed class BingoTestScene() : EventTestScene("Bingo", 56, days: 5)
{
    public override string About => "Bingo from its start to the prize; F1 finishes cells";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        WaitFor<BingoStartWindow>(host);
        Shoot("-start");
        host.Click("bingo.start.play");
        ShootWhen<BingoInfoWindow>("-info");
        host.Click("event.continue");
        host.Step(40);
        host.Click(host.Find<BingoBoardView>().Cells[10]);
        ShootWhen<BingoMainWindow>("-fresh");

        var bingo = host.Get<BingoManager>().Model!;
        Reopen(() => Finish(14, 4, 6, 9), "-banner");
        // The faded key marks a fixed point in the animation, and the picture follows 22 steps
        // later.
        host.Until(() => host.Find<BingoBoardView>().Cells[14].Key.Alpha == 0);
        host.Step(22);
        Shoot("-key");
        host.Until(() => !host.Find<BingoMainWindow>().IsInAnimation);
        Reopen(() => Finish(5, 7));
        host.Until(() => host.Find<BingoBoardView>().Lines.Count > 3);
        host.Step(75);
        Shoot("-line");
        ShootWhen<RewardScreen>("-prize", frames: 200);
        CloseWindows(host);
        host.Canvas.Theme = Theme.Dark;
        // The finish window is shown directly, so the event need not run out.
        host.Get<WindowManager>().Show(new FeatureWindowModel(bingo, nameof(BingoFinishWindow)));
        ShootWhen<BingoFinishWindow>("-finish", frames: 120);

        void Finish(params int[] cells)
        {
            // The largest int lies above any target, so the cell is finished whatever its task
            // asks for.
            foreach (var cell in cells)
                bingo.SetProgress(bingo.Cells[cell], int.MaxValue);
        }

        // Runs the action between closing and reopening the board. A name adds a picture of the
        // home screen before the click.
        void Reopen(Action meanwhile, string? name = null)
        {
            host.Press(Key.Escape);
            host.Step(40);
            meanwhile();
            if (name != null)
                Shoot(name);
            host.Click(host.Find<BingoWidget>());
            host.Until(() => host.FindAll<BingoBoardView>().Count > 0);
        }

        void ShootWhen<T>(string name, int frames = 50)
            where T : Element
        {
            host.Until(() => host.FindAll<T>().Count > 0, 1500, $"{typeof(T).Name} is on screen");
            host.Step(frames);
            Shoot(name);
        }

        void Shoot(string name)
        {
            shoot(name);
            host.Step(2);
        }
    }
}
