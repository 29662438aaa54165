using Engine.Graphics;
using Engine.Testing;
using Game.Home;
using Game.Meta.LiveOps;
using Game.Progression;
using Game.Services.Admin;

namespace Scenes;

/// <summary>An event that runs without a pause, with the steps that many of them share.</summary>
public abstract class EventTestScene(string campaignType, int level, int days = 4, string? content = null)
    : CampaignTestScene
{
    protected override string Row =>
        $$"""{"Type": "{{campaignType}}", "Content": "{{content ?? campaignType}}", "Start": 0, "Every": {{days}}, "Days": {{days}}}""";
    protected override int Level => level;

    public override void Install(DependencyContainer services)
    {
        base.Install(services);
        QuietPass.Lift(services);
    }

    protected static TModel Find<TModel>(HeadlessHost host)
        where TModel : CampaignFeatureModel =>
        host.Services.All<FeatureManager>().Select(m => m.GetModel<TModel>()).OfType<TModel>().First();

    /// <summary>
    /// Steps until a window is open, and closes any other that comes first. Only one opens by itself on a return home, so
    /// the player returns until it is this one.
    /// </summary>
    internal static TWindow WaitFor<TWindow>(HeadlessHost host)
        where TWindow : Element
    {
        for (var i = 1; i <= 30 && host.FindAll<TWindow>().Count == 0; i++)
        {
            host.Step(60);
            if (host.FindAll<TWindow>().Count > 0)
                break;
            if (host.Get<WindowManager>().IsAnyShown)
                host.Press(Key.Escape);
            else if (i % 6 == 0 && host.Get<IGameStateHolder>().CurrState == typeof(MetaState))
                host.Until(host.Get<IGameStateGateway>().EnterMeta());
        }
        host.Step(40);
        return host.Find<TWindow>();
    }

    /// <summary>Opens the help of the screen in front, takes its picture and closes it.</summary>
    internal static void ShootInfo(HeadlessHost host, Action<string> shoot, string name = "-info")
    {
        host.Click(host.FindAll<SquareButton>().Last(button => button.Sign == Sign.Help));
        host.Step(40);
        shoot(name);
        host.Press(Key.Escape);
        host.Step(40);
    }

    internal static void CloseWindows(HeadlessHost host)
    {
        for (host.Step(60); host.Get<WindowManager>().IsAnyShown; host.Step(60))
            host.Press(Key.Escape);
    }

    /// <summary>Moves the clock with the admin panel's button, and waits for the campaigns to follow.</summary>
    protected static void SkipDays(HeadlessHost host, int count)
    {
        host.Press(Key.F1);
        host.Find<AdminButton>(button => button.Key == "General").Press();
        host.Step();
        for (var i = 0; i < count; i++)
            host.Find<AdminButton>(button => button.Key == "1 day").Press();
        host.Press(Key.F1);
        host.Step(150);
    }

    protected static void Score(HeadlessHost host, LiveEventModel run, int points) =>
        host.Get<ItemManager>()
            .Apply(
                new(
                    TransactionType.Game,
                    new ConsumablePack(run.Config.ScoreConfigs[0].ScoreReference, points),
                    "scene"
                )
            );

    protected static void WinLevelsAndGoHome(HeadlessHost host, int count)
    {
        host.Until(() =>
            host.Get<IGameStateHolder>().CurrState == typeof(MetaState) && !host.Get<IGameStateManager>().IsSwitching
        );
        for (var i = 0; i < count; i++)
            host.Get<IProgressionManager>().LevelWin(checkGroup: false);
        host.Until(host.Get<IGameStateGateway>().EnterMeta());
    }
}
