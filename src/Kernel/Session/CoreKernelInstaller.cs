using Engine.Graphics;
using Kernel.Boosters;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Restrictions;
using Kernel.View;

namespace Kernel.Session;

/// <summary>Binds the services that a level in play needs.</summary>
public static class CoreKernelInstaller
{
    /// <summary>Binds the services shared by all levels.</summary>
    public static void InstallShared(DependencyContainer project, ViewConfig? view = null, SoundsConfig? sounds = null)
    {
        Log.Info($"[ScreenSetuper] Initialize {nameof(Kernel)}");
        project.Bind(KernelMechanics.Plan);
        project.Bind(new ConveyorSegmentsConfig());
        project.Bind(view ?? new ViewConfig());
        project.Bind(sounds ?? new SoundsConfig());
        project.Bind<ViewPool>();
    }

    /// <summary>Binds the light and the dark palette. They are read when the first level is shown.</summary>
    public static void InstallPalettes(DependencyContainer project, Content content)
    {
        project.Bind<ColorPaletteConfig>().From(_ => content.LoadConfig<ColorPaletteConfig>()).AsIs();
        project
            .Bind<ColorPaletteConfig>()
            .Id(ColorPaletteManager.DARK_THEME_ID)
            .From(services =>
                content.LoadOptionalConfig<ColorPaletteConfig>(ColorPaletteManager.DARK_THEME_ID)
                ?? services.Get<ColorPaletteConfig>()
            )
            .AsIs();
    }

    /// <summary>Binds the services of one level scene. The game adds progression and win and loss handling.</summary>
    public static void Install(DependencyContainer scene)
    {
        scene.Bind<LevelModel>();
        scene.Bind<RestrictionsController>();
        scene.Bind<ViewManager>();
        scene.Bind<Camera>().Id(Camera.Gameplay).From(services => services.Get<ViewManager>().Camera);
        scene.Bind<ColorPaletteManager>();
        scene.Bind<SoundsHelper>();
        scene.Bind<ConveyorOverflowController>().Eager();
        scene.Bind<CoreThemeState>();
        scene.Bind<GamePlayStopWatch>().Eager();
        scene.BindIfUnbound<IGameplayInitializer, GameplayInitializer>();
        scene.Bind<GameplayConveyorSpeedModifier>();
        scene.Bind<GameSpeedManager>();
        scene.Bind<ConveyorMotor>();
        scene.Bind<GameplayTimeManager>().Eager();
        scene.Bind<GameplayManager>().Eager();
        scene.Bind<InputSystem>().Eager();
        scene.Bind<GameplayPicker>().Eager();
        scene.Bind<TapHandler>().Eager();
        scene.Bind<TapPreview>().Eager();
        KernelMechanics.Plan.BindServices(scene);
    }
}
