using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Game.Services.Migrations;

/// <summary>Brings the JSON of an older profile up to date, for changes that its records could not be read without.</summary>
sealed class ProfileJsonMigration(Loop loop) : IProfileJsonMigration
{
    /// <summary>The steps in ascending order, each with the version that first needs it.</summary>
    public List<(Version Version, Action<JObject> Apply)> Steps { get; } = [];

    /// <summary>Migrates the device's own file. If that has lost its version, its records are still worth loading.</summary>
    public async Task<string> Migrate(string text)
    {
        var profile = Json.Parse(text);
        return profile.ContainsKey(nameof(Profile.CurrentVersion))
            ? (await Migrate(profile)).ToString(Formatting.None)
            : text;
    }

    public async Task<JObject> Migrate(JObject profile)
    {
        Log.Info("[Profile] Json Migration Started");
        if (profile == null)
            throw new InvalidDataException("[Profile] Json Migration: Profile Object is NULL!");
        var stored = profile[nameof(Profile.CurrentVersion)]
            ?? throw new InvalidDataException("[Profile] Json Migration: CurrentVersion does NOT exist");
        if (Version.TryParse(stored.ToString(), out var version))
            foreach (var step in Steps.Where(step => step.Version > version))
            {
                Log.Info($"[Profile] Json Migration: Migrate for {step.Version}");
                step.Apply(profile);
                await loop.NextFrame();
            }
        Log.Info("[Profile] Json Migration Complete!");
        return profile;
    }
}

/// <summary>Removes the accounts from a profile that was made from a template.</summary>
sealed class ProfileTemplateMigration : IProfileTemplateMigration
{
    public Task<Profile> Migrate(Profile profile)
    {
        foreach (var account in profile.Find<ISocialProfile>())
        {
            Log.Info($"[{nameof(ProfileTemplateMigration)}] {account.GetType().Name}->Reset");
            account.Reset();
            (account as ProfileRecord)?.SetDirty();
        }
        return Task.FromResult(profile);
    }
}

static class MigrationsInstaller
{
    public static void Install(DependencyContainer project)
    {
        project.Bind<ProfileJsonMigration>();
        project.Bind<ProfileDataMigration>();
        project.Bind<ProfileTemplateMigration>();
    }
}
