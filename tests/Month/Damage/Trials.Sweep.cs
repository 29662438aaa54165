using System.Diagnostics;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Month;

/// <summary>Changes every field of the campaigns and of the saved records once to each costly value.</summary>
sealed partial class Trials
{
    /// <param name="minutes">When to stop with each kind.</param>
    public static Diary SweepAll(int seed, int minutes, string only = "", Action<string>? report = null)
    {
        var diary = new Diary();
        using var trials = new Trials(seed, diary);
        trials.Prepare(days: 7);
        (string Name, Func<Sweep, int> Batch)[] kinds =
        [
            ("campaign contents", trials.SweepCampaigns),
            ("records of saved games", trials.SweepRecords),
        ];
        foreach (var (name, batch) in kinds.Where(kind => kind.Name.Contains(only)))
        {
            var (watch, sweep, done) = (Stopwatch.StartNew(), new Sweep(), 0);
            do done += trials.Guard(() => batch(sweep));
            while (sweep.Left > 0 && watch.Elapsed.TotalMinutes < minutes);
            report?.Invoke($"{done} changes to {name}, {sweep.Left} left, {watch.Elapsed.TotalSeconds:0} s");
        }
        return diary;
    }

    int SweepCampaigns(Sweep sweep)
    {
        var done = 0;
        RunCampaigns(
            (file, text) =>
            {
                var document = Json.Parse(text);
                _vandal.Last = sweep.Change(file, document) ?? "unchanged";
                done++;
                return document.ToString(Formatting.None);
            }
        );
        return done;
    }

    int SweepRecords(Sweep sweep)
    {
        var profile = Json.Parse(Prepared(Profile.FILE_NAME));
        List<string> causes = [];
        foreach (var record in RecordsOf(profile).ToList())
        {
            var name = $"{record[JsonPolymorph.Member]} {record["ID"]}";
            if (sweep.Change(name, record) is { } change)
                causes.Add($"{name}: {change}");
        }
        StartWith(new() { [Profile.FILE_NAME] = profile.ToString(Formatting.None) }, causes);
        return causes.Count;
    }
}
