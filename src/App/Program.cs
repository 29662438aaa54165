return Engine.Desktop.DesktopGame.RunSingleInstance(
    "Loopline",
    Install,
    new(Game.Art.LogoArt.AppIcon, Game.Shell.SplashScreen.Show),
    args.FirstOrDefault(""),
    GameInstaller.Prepare
);

// The review is not part of the GameInstaller, because tests use that and would read all campaigns at each start.
static void Install(Engine.DependencyContainer project)
{
    GameInstaller.Install(project);
    if (Core.Common.Constants.Admin)
        project.Bind<Game.Services.BuiltIn.CampaignReview>().Eager();
}
