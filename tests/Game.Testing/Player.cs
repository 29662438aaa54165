using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Game.Core;
using Game.Economy.Purchasing;
using Game.Home;
using Game.Lives;
using Game.Services.Consent;
using Kernel.Animations;
using Kernel.Containers;
using Kernel.Level;
using Kernel.View;

namespace Game.Testing;

/// <summary>Plays the whole game with the mouse.</summary>
public sealed class Player : IDisposable
{
    /// <summary>The request of the last level seen. The model itself is reused by a seamless transition.</summary>
    GameParams? _last;

    public Player(Action<DependencyContainer>? more = null, TestDevice? device = null)
        : this(CreateHost(more, device)) => WaitForStart();

    Player(HeadlessHost host) => Host = host;

    public HeadlessHost Host { get; }
    public LevelModel Level => Get<LevelModel>();
    public IProgressionManager Progression => Host.Get<IProgressionManager>();

    public bool IsAtHome => IsIn<MetaState>();

    /// <summary>Whether won blocks are on their way to the building, which holds back the home screen's windows.</summary>
    public bool IsBuilding =>
        IsAtHome
        && InjectionContext.Instance.Container!.TryGet<Meta.Building.MetaGridController>() is { } grid
        && !grid.IsBuildingAnimationCompleted();

    /// <summary>Starts the game and returns before its first frame.</summary>
    /// <param name="isQuiet">Whether windows that would open by themselves are held back.</param>
    public static Player Launch(
        Action<DependencyContainer>? more = null,
        TestDevice? device = null,
        bool isQuiet = true
    ) => new(CreateHost(more, device, isQuiet));

    /// <summary>Waits until start-up has ended and the first screen is ready for input.</summary>
    public void WaitForStart()
    {
        Host.Until(() => IsAtHome || IsIn<CoreState>());
        if (!IsAtHome)
            WaitForLevel();
    }

    /// <summary>Starts the game on the home screen, with the number on the play button.</summary>
    public static Player AtHome(int level = 3, Action<DependencyContainer>? more = null, TestDevice? device = null)
    {
        var player = new Player(more, device);
        player.SkipTo(level);
        player.GoHome();
        return player;
    }

    /// <summary>Counts all levels before this number as won, without playing them.</summary>
    public void SkipTo(int level)
    {
        Host.Get<LivesManager>().RecoverLives();
        while (Progression.GlobalLevelID < level - 1)
            Progression.LevelWin(checkGroup: false);
        // Skipped levels bring no blocks, so that no presentation gets in the way.
        var building = Host.Get<IProfileManager>().Get<Meta.Building.MetaBuildingProfile>();
        if (building.CurrentLevel != 0)
            building.CurrentLevel = Progression.GlobalLevelID;
        this.UnlockDueFeatures();
    }

    /// <summary>Enters the home screen from wherever the player is, or enters it again.</summary>
    public void GoHome(MetaStateParams? parameters = null)
    {
        // An earlier click may have restarted the level, and the game refuses a second change of state meanwhile.
        Host.Until(() => !Host.Get<IGameStateManager>().IsSwitching);
        Host.Get<IGameStateGateway>().EnterMeta(parameters).Forget();
        WaitForHome();
    }

    public void WaitForHome() => Host.Until(() => IsAtHome);

    /// <summary>Makes the demo store deliver later than the game waits for an order.</summary>
    public void DelayOrders() => Host.Get<DemoStore>().Outcome = DemoOutcome.Delay;

    /// <summary>Resolves a service of the current level.</summary>
    public T Get<T>() => InjectionContext.Instance.Container!.Get<T>();

    /// <summary>Waits until a new level is ready for input, and starts it if the player arrives home instead.</summary>
    public void WaitForLevel()
    {
        Host.Until(() => IsAtHome || IsIn<CoreState>() && Level.GameParams != _last);
        if (IsAtHome)
            Get<ICoreRunner>().Play("meta");
        Host.Until(IsIn<CoreState>);
        _last = Level.GameParams;
        Host.Until(() => !Level.IsBlockedUserInput);
        Host.Until(() => !Get<ViewManager>().Animations.AnimationsGraph.IsLockedAny);
    }

    /// <summary>Taps every block that is in the wrong container, which wins the first levels.</summary>
    public void Win() => Tap(LockedValue.Win, cell => !cell.HasInstalledBlock);

    /// <summary>Taps only blocks that no container accepts, until the conveyor is full.</summary>
    public void Jam() =>
        Tap(LockedValue.LoseHard, cell =>
            !Level.AllContainers.Exists(container =>
                container.Slots.Any(free => free.IsEmpty && free.Accepts(cell.Block!.Key))
            )
        );

    /// <summary>Presses through the screens after a win, if there are any, until the level has been left.</summary>
    public void PassWinScreens()
    {
        var won = Level.GameParams;
        Host.Until(() =>
        {
            if (!IsIn<CoreState>() || Level.GameParams != won)
                return true;
            Host.Press(Key.Enter);
            return false;
        });
    }

    /// <summary>Waits for the lose window, closes it and its warnings, and chooses another try.</summary>
    public void GiveUpAndRetry()
    {
        GiveUp();
        Host.Click("level.lost.again");
    }

    /// <summary>Waits for the lose window, and closes it and its warnings until only another try is left.</summary>
    public void GiveUp()
    {
        var frame = WaitForWindow();
        while (!Host.FindAll<Button>().Exists(button => button is { IsDefault: true, Key: "level.lost.again" }))
        {
            Host.Click(frame.Object.Find<CloseCross>()!);
            frame = WaitForWindow();
        }
    }

    public WindowFrame WaitForWindow()
    {
        Host.Until(() => Host.FindAll<WindowFrame>().Count == 1, frames: 1500);
        Host.Step(45);
        return Host.Find<WindowFrame>();
    }

    public void Click(ContainerSlotModel cell) => Host.Click(PlaceOf(cell));

    public Vector2 PlaceOf(ContainerSlotModel cell)
    {
        var views = Get<ViewManager>();
        return views.Scene.View.ToViewPoint(views.FindView<ContainerSlotView>(cell)!.Object.WorldPosition());
    }

    public void Dispose() => Host.Dispose();

    static HeadlessHost CreateHost(Action<DependencyContainer>? more, TestDevice? device, bool isQuiet = true) =>
        new(
            project =>
            {
                // A test that gives a service a remote address would otherwise stop at the consent question.
                if (!project.Get<ISettings>().Has(DesktopConsentProvider.Key))
                    project.Get<ISettings>().Set(DesktopConsentProvider.Key, 1);
                GameInstaller.Install(project);
                if (isQuiet)
                    Quieten(project);
                more?.Invoke(project);
            },
            device
        );

    public static void Quieten(DependencyContainer project)
    {
        // Offers open by themselves, so a test names those that it wants.
        project.Get<Economy.Offers.OfferCatalog>().Names = [];
        project.Bind<QuietCalendarOffers>().Eager();
        project.Bind<QuietGallery>().Eager();
        project.Bind<QuietQuests>().Eager();
        project.Bind<QuietGifts>().Eager();
        project.Bind<QuietPass>().Eager();
    }

    bool IsIn<TState>() =>
        Host.Get<IGameStateHolder>().CurrState == typeof(TState) && !Host.Get<IGameStateManager>().IsSwitching;

    void Tap(LockedValue until, Func<ContainerSlotModel, bool> wanted)
    {
        if (IsAtHome)
            WaitForLevel();
        for (var i = 0; i < 100 && Level.Locked == LockedValue.None; i++)
        {
            var cells = Level.AllContainers.SelectMany(container => container.Slots);
            if (cells.FirstOrDefault(cell => cell.CanExtract && wanted(cell)) is { } next)
                Click(next);
            Host.Step(60);
        }
        if (Level.Locked != until)
            throw new InvalidOperationException($"The level ends with {Level.Locked}, not with {until}");
    }
}
