namespace Game.Services.Social;

/// <summary>Installs both sign-ins. Each stays unavailable until a client is bound for it.</summary>
static class SignInInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.BindSetup<FacebookManager>();
        project.BindSetup<AppleSignInManager>();
    }
}
