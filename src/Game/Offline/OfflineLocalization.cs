using Engine.Graphics;

namespace Game.Offline;

/// <summary>English alone, until there are text tables.</summary>
[Setup(Grant = [SetupID.Localization])]
public sealed class OfflineLocalization(Canvas canvas) : ISetupable
{
    static readonly Dictionary<string, string> Texts = new()
    {
        ["loading.hint.handful"] = "One tap sends a whole handful to the belt",
        ["loading.hint.emblem"] = "Each colour has its own emblem: look for it on the trays",
        ["loading.hint.seats"] = "Seats on the belt are few. Keep some free!",
        ["loading.hint.below"] = "A finished tray uncovers what lies below it",
        ["start.trouble"] = "Something the game needs is not ready yet.",
        ["start.retry"] = "Try again",
        ["start.go_on"] = "Play without it",
        ["state.trouble.name"] = "Oh no!",
        ["state.trouble.text"] = "That did not work. Your progress is safe.",
        ["state.trouble.retry"] = "Start again",
        ["settings"] = "Settings",
        ["settings.dark"] = "Dark colours",
    };

    public Task<bool> Setup()
    {
        var before = canvas.Translate;
        canvas.Translate = (key, arguments) => before(Texts.GetValueOrDefault(key, key), arguments);
        return Task.FromResult(true);
    }
}
