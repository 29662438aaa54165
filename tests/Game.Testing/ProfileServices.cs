using Newtonsoft.Json.Linq;

namespace Game.Testing;

/// <summary>The services that load and save a profile, for tests that run without the whole game.</summary>
static class ProfileServices
{
    public static void Install(DependencyContainer project)
    {
        CommonInstaller.Install(project);
        SetupInstaller.Install(project);
        project.Bind(LogDiagnostics.INSTANCE);
        project.Bind<CurrentVersion>();
        ProfileInstaller.Install(project);
    }

    /// <summary>Leaves a profile as it is.</summary>
    sealed class CurrentVersion : IProfileJsonMigration, IProfileDataMigration
    {
        public Task<string> Migrate(string text) => Task.FromResult(text);

        public Task<JObject> Migrate(JObject profile) => Task.FromResult(profile);

        public Task<Profile> Migrate(Profile profile) => Task.FromResult(profile);
    }
}
