using Kernel.Level;
using Levels.Search;

namespace Levels.Judging;

/// <summary>
/// What a player must clear to win, without colors, places and what merely stands beside it. Two levels with the same
/// piles feel like one, however different their boards are.
/// </summary>
static class Piles
{
    /// <summary>Describes each pile by what lies on what: "tray9[crate2 crate3]" or "tray9[tray6[tray2]]". Empty without piles.</summary>
    public static string Of(LevelData level)
    {
        var plan = BoardPlan.Of(level);
        var parts = plan.Parts;
        // What a part covers includes everything below, so the closest one is that which covers most.
        var carrier = Enumerable
            .Range(0, parts.Length)
            .Select(top =>
                parts[top].IsContainer
                    ? parts[top]
                        .Covers.Where(below => parts[below].IsContainer)
                        .OrderBy(below => -parts[below].Covers.Length)
                        .FirstOrDefault(-1)
                    : -1
            )
            .ToArray();
        var piles = Enumerable
            .Range(0, parts.Length)
            .Where(part => carrier[part] < 0 && carrier.Contains(part))
            .Select(Describe);
        return string.Join(' ', piles.Order());

        string Describe(int part)
        {
            var above = Enumerable.Range(0, parts.Length).Where(top => carrier[top] == part).Select(Describe).Order();
            var role = parts[part].Role == PartRole.Crate ? "crate" : "tray";
            var words = string.Join(' ', above);
            return $"{role}{parts[part].Count}{(words == "" ? "" : $"[{words}]")}";
        }
    }
}
