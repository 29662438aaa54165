/*
 * Works through a fixed list of changes, where the other trials draw their damage at random.
 * SweepAll prepares one saved game, then repeats the batch of each chosen kind with one Sweep,
 * which remembers the changes still to make for each document. A batch takes at most one change
 * for each document it meets, starts the game with all of them together, explores it and returns
 * how many it made. A kind ends when no change is left or its minutes are over.
 */
using System.Diagnostics;
using Game.Economy.Offers;
using Newtonsoft.Json;

namespace Month;

/// <summary>Changes every field of the campaigns, the offers and the saved records once to each costly value.</summary>
sealed partial class Trials
{
    /// <param name="minutes">When to stop with each kind.</param>
    /// <param name="skip">The changes to each document that an earlier sweep has made.</param>
    public static Diary SweepAll(int seed, int minutes, int skip, string only = "", Action<string>? report = null)
    {
        var diary = new Diary { Report = report };
        using var trials = new Trials(seed, diary);
        (string Name, Func<Sweep, int> Batch)[] all =
        [
            ("campaign contents", trials.SweepCampaigns),
            ("offers", trials.SweepOffers),
            ("records of saved games", trials.SweepRecords),
        ];
        var kinds = Choose(all, kind => kind.Name, only, diary);
        if (kinds.Count == 0)
            return diary;
        trials.Prepare(days: 7);
        var total = 0;
        foreach (var (name, batch) in kinds)
        {
            var (watch, sweep, done, runs) = (Stopwatch.StartNew(), new Sweep(skip), 0, 0);
            // The sweep learns of a document only when a batch brings it, so Left is 0 before the
            // first run and can only be tested afterwards.
            do
            {
                done += trials.Guard(() => batch(sweep));
                runs++;
            } while (sweep.Left > 0 && watch.Elapsed.TotalMinutes < minutes);
            // Each run takes one change from the queue of a document, so the runs add to the skip:
            // after skip=10 and 4 runs, the next sweep goes on with skip=14.
            var rest = sweep.Left > 0 ? $", {sweep.Left} left for skip={skip + runs}" : "";
            report?.Invoke($"{done} changes to {name}{rest}, {watch.Elapsed.TotalSeconds:0} s");
            total += done;
        }
        if (total == 0)
            diary.Complain($"skip={skip} leaves nothing to change");
        return diary;
    }

    int SweepCampaigns(Sweep sweep)
    {
        var done = 0;
        RunCampaigns(
            (file, text) =>
            {
                var document = Json.Parse(text);
                var change = sweep.Change(file, document);
                // RunCampaigns reads Last right after this callback to describe the file, so it
                // must be set even if nothing was changed.
                _vandal.Last = change ?? "unchanged";
                done += change == null ? 0 : 1;
                return document.ToString(Formatting.None);
            }
        );
        return done;
    }

    int SweepOffers(Sweep sweep)
    {
        var shipped = Content.Find().PathOf("offers");
        var changed = Directory.CreateTempSubdirectory("loopline-offers-").FullName;
        List<string> causes = [],
            names = [];
        foreach (var file in Directory.GetFiles(shipped))
        {
            var (name, document) = (Path.GetFileNameWithoutExtension(file), Json.Parse(File.ReadAllText(file)));
            if (sweep.Change(name, document) is { } change)
                causes.Add($"{name}: {change}");
            // Unchanged offers are written too, because the catalog is given only names that lead
            // to this folder.
            File.WriteAllText(Path.Combine(changed, Path.GetFileName(file)), document.ToString(Formatting.None));
            names.Add(Path.GetRelativePath(shipped, Path.Combine(changed, name)));
        }
        _subject = string.Concat(causes.Select(cause => $"\n    {cause}"));
        Restart(project =>
        {
            // These names are paths from the shipped folder to the copies, without the extension.
            project.Get<OfferCatalog>().Names = names;
            Watch(project);
        });
        Explore(causes.Count);
        Directory.Delete(changed, recursive: true);
        return causes.Count;
    }

    int SweepRecords(Sweep sweep)
    {
        var profile = Json.Parse(Prepared(Profile.FILE_NAME));
        List<string> causes = [];
        // The list is complete before the first change, which may replace the very field that
        // holds the nested records.
        foreach (var record in RecordsOf(profile).ToList())
        {
            // The name is the key of the record's queue, so it is read before the change, from a
            // profile that is parsed afresh in each run.
            var name = $"{record[JsonPolymorph.Member]} {record["ID"]}";
            if (sweep.Change(name, record) is { } change)
                causes.Add($"{name}: {change}");
        }
        StartWith(new() { [Profile.FILE_NAME] = profile.ToString(Formatting.None) }, causes);
        return causes.Count;
    }
}
