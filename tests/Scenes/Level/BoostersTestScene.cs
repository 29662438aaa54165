using Engine.Graphics;
using Engine.Testing;
using Game.Boosters;
using Game.Boosters.UI;
using Game.Core;
using Game.Core.UI;
using Game.FeatureUnlock;
using Game.Items;
using Game.Tricks;

namespace Scenes;

public sealed class BoostersTestScene : TestScene
{
    static readonly string[] States = ["available", "purchasable", "restock", "locked", "vip", "free"];

    public override string About => "the states of booster buttons, a panel of sample tricks and the boosters' windows";

    public override void Install(DependencyContainer services)
    {
        new StatesTestScene().Install(services);
        services.Bind<SampleTrick>();
        TricksInstaller.Install(
            services,
            new(Trick<SampleTrick>(GameItems.Wand), Trick<LockedTrick>(GameItems.Storage))
        );
    }

    public override void Build(DependencyContainer services) => Show(services).Forget();

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<TrickButton>().Count == 2);
        host.Step(30);
        host.Click(host.Find<TrickButton>());
        host.Step(10);
        shoot("-buttons");
        foreach (var (name, theme) in (ReadOnlySpan<(string, Theme)>)[("Buy", Theme.Light), ("Unlock", Theme.Dark)])
        {
            host.Canvas.Theme = theme;
            host.Click(name);
            host.Step(40);
            shoot($"-{name.ToLowerInvariant()}");
            host.Press(Key.Escape);
            host.Step(120);
        }
    }

    static TrickConfig Trick<THandler>(Item item)
        where THandler : ITrickHandler =>
        new(item.Name, new SampleData<THandler> { Item = item, Price = new(GameItems.Coins, 100) });

    static async Task Show(DependencyContainer services)
    {
        await services
            .Get<Loop>()
            .Until(() =>
                services.Get<IGameStateHolder>().CurrState == typeof(CoreState)
                && !services.Get<IGameStateManager>().IsSwitching
            );
        services.Get<FeatureUnlockManager>().Unlock(GameItems.Wand.Reference.ToString());
        var windows = services.Get<WindowManager>();
        var helpers = services.Get<HelpersConfig>().Helpers;

        var faces = new Grid { Cell = new(250, 230), Pack = Align.Center };
        foreach (var (index, state) in States.Index())
            faces.Add(new Element { CreateFace(helpers[index % helpers.Count], state) });
        var coins = new UpdatableConsumablePackView();
        await coins.Initialize(new ConsumablePack(GameItems.Coins, 150));
        var others = new Row { Gap = 60, Pack = Align.Center };
        others.Add([new HelperButton(GameItems.Wand), new LockButton(12), coins]);
        var actions = new Row { Gap = 30, Pack = Align.Center };
        actions.Add(new Button(TextKey.Literal("Buy"), () => windows.Show(new BuyBoosterWindowModel(helpers[1]))));
        actions.Add(
            new Button(TextKey.Literal("Unlock"), () => windows.Show(new UnlockBoosterWindowModel(helpers[0])))
        );

        var card = new Card { Place = Place.Center(940) };
        var rows = new Column
        {
            Gap = 50,
            Grow = 1,
            Align = Align.Stretch,
        };
        rows.Add([faces, others, new TricksPanel(), actions]);
        card.Add(rows);
        services.Get<Canvas>().Object.Find<CoreHUD>()!.Add(card);
        InjectionContext.InjectSceneObject(card.Object);
    }

    static BoosterFace CreateFace(HelperConfig helper, string state)
    {
        var face = new BoosterFace { Amount = 3, Place = Place.Center() };
        face.ShowIcon(helper.Item);
        face.ShowPrice(helper.Price);
        face.ShowUnlockLevel(16);
        face.States.State = state;
        return face;
    }

    /// <summary>A trick that stays active for two seconds and does nothing.</summary>
    class SampleTrick(Loop loop) : ITrickHandler
    {
        bool _isActive;

        public async Task<bool> Activate()
        {
            _isActive = true;
            var end = loop.Frame.Time + 2;
            await loop.Until(() => !_isActive || loop.Frame.Time > end);
            return _isActive;
        }

        public void Deactivate() => _isActive = false;
    }

    sealed class LockedTrick(Loop loop) : SampleTrick(loop);

    sealed class SampleData<THandler> : TrickConfigData<THandler>
        where THandler : ITrickHandler
    {
        public override string AnalyticSourceName => "sample";
    }
}
