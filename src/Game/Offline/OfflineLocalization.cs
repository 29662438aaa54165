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
        ["core.main.gameplay.level"] = "Level {0}",
        ["core.main.gameplay.speed1"] = "x1",
        ["core.main.gameplay.speed"] = "x2",
        ["core.main.gameplay.speed3"] = "x3",
        ["level.won.name"] = "Well done!",
        ["level.won.text"] = "Level {0} is complete",
        ["level.won.next"] = "Next",
        ["level.lost.name"] = "The belt is full",
        ["level.lost.text"] = "Keep some seats free for what comes next",
        ["level.lost.again"] = "Try again",
        ["level.broken.name"] = "Oh no!",
        ["level.broken.text"] = "This level cannot be played",
    };

    public Task<bool> Setup()
    {
        var before = canvas.Translate;
        canvas.Translate = (key, arguments) => before(Texts.GetValueOrDefault(key, key), arguments);
        return Task.FromResult(true);
    }
}
