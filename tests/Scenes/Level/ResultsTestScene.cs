/*
 * Shows the windows that end a level, and a few related ones, over a running level. The Windows
 * table drives both uses: Build makes a button from each row, and Play shows each row's window for
 * a picture, so a new row appears in both. Won, WonPrizes and Lost build the models from fixed
 * values, while Spoiler feeds one extra module to the win screen. Play ends with a sheet of the
 * mechanics' icons.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Core.UI;
using Game.Items;
using Game.MechanicSpoiler;
using Kernel.Level;

namespace Scenes;

public sealed class ResultsTestScene : TestScene
{
    /// <summary>
    /// Holds factories rather than models, so each showing gets a fresh one and All[4] is looked up
    /// only then. The names become picture suffixes in lower case and must differ.
    /// </summary>
    static readonly (string Name, Func<WindowModel> Make)[] Windows =
    [
        ("Won", static () => Won()),
        ("Tray", static () => Won(23)),
        ("Cup", static () => Won(25, Difficulty.Hard)),
        ("Board", static () => Won(30)),
        ("Free", static () => Lost(LoseReasonType.HardLock, isFree: true)),
        ("Jam", static () => Lost(LoseReasonType.HardLock)),
        ("Stuck", static () => Lost(LoseReasonType.SoftLock)),
        ("Bomb", static () => Lost(LoseReasonType.Bomb)),
        ("Retry", static () => Lost(LoseReasonType.ForceRetry)),
        ("Hard", static () => new HardLevelIntroWindowModel(2)),
        ("New", static () => new MechanicSpoilerWindowModel(MechanicSpoilerAsset.All[4])),
        ("Prizes", static () => WonPrizes(8)),
    ];

    public override string About => "how a level can end, and how a hard one begins, over the first level of the game";

    /// <summary>Installs the whole game, with the demo states that its start-up check requires.</summary>
    public override void Install(DependencyContainer services)
    {
        new StatesTestScene().Install(services);
        services.Bind<Spoiler>();
    }

    public override void Build(DependencyContainer services)
    {
        var windows = services.Get<WindowManager>();
        var buttons = new Grid
        {
            Cell = new(196, 80),
            Pack = Align.Center,
            Place = Place.Bottom(0, 260),
        };
        foreach (var (name, make) in Windows)
            buttons.Add(new Button(TextKey.Literal(name), () => windows.Show(make()), Theme.Brand));
        // The buttons are added before the game reaches its level; without this flag the change of
        // scene would take them away.
        buttons.Object.SurvivesSceneChange = true;
        services.Get<Canvas>().Add(buttons);
    }

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        // Waits for the end of the switch as well as for the state, so that no window is shown
        // halfway through it.
        host.Until(() =>
            host.Get<IGameStateHolder>().CurrState == typeof(CoreState) && !host.Get<IGameStateManager>().IsSwitching
        );
        host.Step(60);
        foreach (var (index, (name, make)) in Windows.Index())
        {
            // The row's index picks the theme: Won at 0 is light, Tray at 1 is dark. A row
            // inserted in the middle therefore flips the theme of the rows after it.
            host.Canvas.Theme = index % 2 == 0 ? Theme.Light : Theme.Dark;
            var window = host.Get<WindowManager>().Show(make());
            host.Step(100);
            shoot($"-{name.ToLowerInvariant()}");
            window.Destroy();
            host.Step(2);
        }
        var icons = new Grid { Cell = new(190), Pack = Align.Center };
        foreach (var asset in MechanicSpoilerAsset.All)
            icons.Add(new Picture(asset.SmallIcon));
        host.Canvas.Add(new WindowFrame { icons });
        host.Step(2);
        shoot("-mechanics");
    }

    /// <summary>
    /// The model gets one less than the number given: the default 24 becomes 23, the value that
    /// WonPrizes and Lost pass directly.
    /// </summary>
    public static WinScreenModel Won(int number = 24, Difficulty difficulty = Difficulty.Normal)
    {
        var reward = Reward.Of(new ConsumablePack(GameItems.Coins, 20), new ConsumablePack(GameItems.Wand, 1));
        return new(number - 1, difficulty, false, new(TransactionType.Game, "scene", reward, "scene"), reward);
    }

    static WinScreenModel WonPrizes(int prizes)
    {
        // Consumables come first and unlimited items follow, so a count above the number of items
        // starts to mix in timed ones. More than twice that number would make the slice throw.
        Pack[] packs =
        [
            .. GameItems.All.Select(item => new ConsumablePack(item, 1)),
            .. GameItems.All.Select(item => new UnlimitedPack(item, 900)),
        ];
        var reward = Reward.Of(packs[..prizes]);
        return new(23, Difficulty.Normal, false, new(TransactionType.Game, "scene", reward, "scene"), reward);
    }

    static LoseWindowModel Lost(LoseReasonType reason, bool isFree = false) =>
        new(23, new(GameItems.Coins, 250), reason, Difficulty.Normal, hasFreeRevive: isFree);

    sealed class Spoiler : IInjectionProvider
    {
        /// <summary>
        /// Only the bottom root of the win screen gets the module; other contexts get an empty
        /// list.
        /// </summary>
        public IEnumerable<IUIModuleInjection> GetInjections(string context) =>
            context == WinRoots.Bottom
                ? [new MechanicWinScreenSpoilerInjectionModel(MechanicSpoilerAsset.All[4], 5, 3)]
                : [];
    }
}
