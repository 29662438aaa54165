return Engine.Desktop.DesktopGame.RunSingleInstance(
    "Loopline",
    GameInstaller.Install,
    new(Game.Art.LogoArt.AppIcon, Game.Shell.SplashScreen.Show),
    args.FirstOrDefault(""),
    GameInstaller.Prepare
);
