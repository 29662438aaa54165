return Engine.Desktop.DesktopGame.RunSingleInstance(
    "Loopline",
    GameInstaller.Install,
    Game.Art.LogoArt.AppIcon,
    args.FirstOrDefault("")
);
