/*
 * Covers the two variants of the cascades event, which differ in their content: one with points
 * dropped in the level, one with a multiplier for wins. Both scenes skip ahead with ForceStage,
 * then win or lose real levels and go home to picture the result. Timed gives them a helper that
 * steps a number of frames before each shot, so the delays add up along an animation.
 */
using Engine.Testing;
using Game.Events.Cascades;

namespace Scenes;

public sealed class CascadesTestScene() : EventTestScene("Cascades", level: 58, days: 5, content: "CascadesDrops")
{
    public override string About =>
        "cascades with points on the blocks: the level, the pouring, the prize and the ladder";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var shootAfter = Timed(host, shoot);
        WaitFor<CascadesStartWindow>(host);
        shoot("-start");
        CloseWindows(host);
        var cascades = Find<CascadesModel>(host);
        cascades.ForceStage(4);
        // Starts the stage partly filled, so that the one win below is enough for the prize.
        cascades.ForceProgress(20);
        host.StartLevel();
        shoot("-level");
        host.WinLevel();
        shootAfter(90, "-won");
        host.Click("level.won.next");
        // The condition itself presses Enter on each check, which gets past whatever comes before
        // the progress screen.
        host.Until(() =>
        {
            host.Press(Key.Enter);
            return host.FindAll<CascadesProgressScreen>().Count == 1;
        });
        shootAfter(45, "-pour");
        // Comes 45 + 58 = 103 steps after the progress screen appeared.
        shootAfter(58, "-spill");
        host.Until(() => host.FindAll<RewardScreen>().Count == 1);
        shootAfter(120, "-prize");
        CloseWindows(host);
        // A state switch may still be running after the windows close, and going home has to wait
        // for it.
        host.Until(() => !host.Get<IGameStateManager>().IsSwitching);
        host.Step(150);
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
        CloseWindows(host);
        shootAfter(60, "-widget");
        host.Click(host.Find<CascadesMetaWidget>());
        shootAfter(150, "-ladder");
    }
}

public sealed class CascadesWinsTestScene() : EventTestScene("Cascades", level: 58, days: 5, content: "CascadesWins")
{
    public override string About => "cascades with a multiplier: its step, the lose screen and the fall";

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        var shootAfter = Timed(host, shoot);
        WaitFor<CascadesStartWindow>(host);
        host.Get<IUIThemeManager>().Toggle();
        host.Step();
        shoot("-start");
        CloseWindows(host);
        Find<CascadesModel>(host).ForceStage(10);
        // Two wins in a row show the multiplier at two values before the loss below.
        for (var win = 1; win <= 2; win++)
        {
            host.StartLevel();
            host.WinLevel();
            host.Until(() =>
            {
                host.Press(Key.Enter);
                return host.FindAll<CascadesProgressScreen>().Count == 1;
            });
            shootAfter(win == 1 ? 50 : 30, $"-win{win}");
            CloseWindows(host);
        }
        host.StartLevel();
        host.LoseLevel();
        shoot("-stake");
        host.GiveUp();
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
        // Taken soon after the return home, while the old step still shows; the next picture has
        // the result.
        shootAfter(20, "-before-fall");
        CloseWindows(host);
        shootAfter(60, "-after-fall");
        host.Click(host.Find<CascadesMetaWidget>());
        host.Step(150);
        host.Click(host.Find<CascadesMultiplierBarView>());
        shootAfter(30, "-ladder");
    }
}
