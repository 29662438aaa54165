// Loading the types takes as long as opening the window, so both happen at once.
_ = Task.Run(Core.Data.Json.PrepareRecords);

return Engine.Desktop.DesktopGame.RunSingleInstance(
    "Loopline",
    GameInstaller.Install,
    new(Game.Art.LogoArt.AppIcon, Game.Shell.SplashScreen.Show),
    args.FirstOrDefault("")
);
