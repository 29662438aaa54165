using Game.Services.Campaigns;
using Game.Services.Campaigns.Loading;

namespace Game.Services.BuiltIn;

/// <summary>
/// Reads the configurations of all shipped campaigns soon after the start, so that faults in those that do not run today
/// are reported, too.
/// </summary>
public sealed class CampaignReview(
    CampaignLibrary library,
    LCSettings loadable,
    ECSettings extended,
    IPlatform platform,
    Loop loop
) : IInitialize
{
    /// <summary>By then, the first screen is open.</summary>
    const float DelaySeconds = 3;

    public void Initialize() => Run().Forget();

    async Task Run()
    {
        await loop.DelayUnscaled(DelaySeconds);
        await platform.Background(() =>
        {
            foreach (
                var file in Directory.EnumerateFiles(
                    library.Folder,
                    $"*{ContentCatalog.CONFIG_ENDING}",
                    SearchOption.AllDirectories
                )
            )
                Log.Guard(() => Read(file));
            return true;
        });
    }

    void Read(string file)
    {
        var type = Path.GetFileName(file)[..^ContentCatalog.CONFIG_ENDING.Length];
        var configClass = LCConfiguration.Classes.GetValueOrDefault(loadable.GetSupertype(type))
            ?? ECConfiguration.Classes.GetValueOrDefault(extended.GetSupertype(type));
        if (configClass == null)
            Log.Error($"[Campaigns] {file}: no campaign has the type {type}");
        else
            ContentExtensions.ReadConfig(file, text => Json.DeserializeContent(text, configClass));
    }
}
