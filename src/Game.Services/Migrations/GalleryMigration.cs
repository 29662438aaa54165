/*
 * Repairs picture gallery records in a profile's JSON, as a step that ProfileDataMigration runs.
 * The profile overload finds each GalleryData object and passes it to the other overload, which
 * puts pages and their levels in Index order. Only if the pages were out of order and no level is
 * completed does it also lock the pages after the first again.
 */
using Newtonsoft.Json.Linq;

namespace Game.Services.Migrations;

/// <summary>Sorts the pages of the picture gallery, and locks those that were opened because of a wrong order.</summary>
static class GalleryMigration
{
    public static void Normalize(Profile profile) => profile.Edit("ECProfile", record =>
        {
            var family = record["_profiles"]
                ?.FirstOrDefault(family => (string?)family[JsonPolymorph.Member] == "ExtendedPictureGalleryProfile");
            // The matches are put in a list first, because SelectTokens walks the tree lazily
            // while Normalize reorders arrays inside it.
            foreach (var gallery in family?["Records"]?.SelectTokens("..GalleryData").OfType<JObject>().ToList() ?? [])
                Normalize(gallery);
        });

    public static void Normalize(JObject gallery)
    {
        if (gallery["Pages"] is not JArray pages)
            return;
        var wasUnsorted = SortByIndex(pages);
        foreach (var levels in pages.Select(page => page["Levels"]).OfType<JArray>())
            SortByIndex(levels);
        // Only the order of the pages counts here; sorting levels alone locks nothing. One
        // completed level, stored as "Completed" or 3, keeps all unlocks as they are.
        if (!wasUnsorted || pages.SelectMany(LevelsOf).Any(level => HasStatus(level, "Completed", 3)))
            return;

        foreach (var page in pages.Skip(1).Where(page => HasStatus(page, "Unlocked", 1)))
        {
            SetStatus(page, "Locked");
            foreach (var level in LevelsOf(page))
            {
                SetStatus(level, "Initial");
                // Removes at most one matching entry for each level. A level without an Index
                // counts as 0.
                gallery["UnlockedLevels"]?.FirstOrDefault(index => (int)index == IndexOf(level))?.Remove();
            }
        }
    }

    /// <summary>Returns whether the list had to be sorted. Equal indexes keep their order.</summary>
    static bool SortByIndex(JArray list)
    {
        var sorted = list.OrderBy(IndexOf).ToList();
        if (sorted.SequenceEqual(list))
            return false;
        list.ReplaceAll(sorted);
        return true;
    }

    static IEnumerable<JToken> LevelsOf(JToken page) => page["Levels"] as JArray ?? [];

    static int IndexOf(JToken record) => (int?)record["Index"] ?? 0;

    /// <summary>A status is stored by name or by number.</summary>
    static bool HasStatus(JToken record, string name, int number) =>
        (string?)record["Status"] is var status && (status == name || status == $"{number}");

    static void SetStatus(JToken record, string name)
    {
        record["Status"] = name;
        record["VisualStatus"] = name;
    }
}
