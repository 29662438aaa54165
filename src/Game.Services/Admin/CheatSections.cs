/*
 * Turns the lists of several providers into one sequence of sections for display. Providers are
 * read from highest to lowest priority and their lists are then sorted by the lists' own order, so
 * provider priority decides only between equals. Lists that share a header become one section,
 * which stands where the first of them stood and takes its priority.
 */
namespace Game.Services.Admin;

static class CheatSections
{
    /// <summary>Asks all providers for their lists and joins those with the same header, in display order.</summary>
    public static List<CheatList> Collect(IEnumerable<ICheatProvider> providers) =>
        [
            .. providers
                .OrderByDescending(provider => provider.Priority)
                .SelectMany(ListsOf)
                .Order()
                .GroupBy(list => list.Header)
                .Select(lists => new CheatList(
                    lists.Key,
                    lists.First().Priority,
                    [.. lists.SelectMany(list => list.Cheats)]
                )),
        ];

    static List<CheatList> ListsOf(ICheatProvider provider)
    {
        // The spread enumerates the provider's lists inside the try, so a provider that throws
        // midway loses its own lists and leaves those of the others in place.
        try
        {
            return [.. provider.Cheats];
        }
        catch (Exception ex)
        {
            Log.Error($"[Admin] {provider.GetType().Name}: {ex.Message}", ex);
            return [];
        }
    }
}
