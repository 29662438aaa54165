using System.Text;
using Newtonsoft.Json.Linq;

namespace Month;

/// <summary>Damages what the game has saved, and plays on with what it makes of it.</summary>
sealed partial class Trials
{
    /// <summary>So many records or files are damaged at a time, because each start takes long.</summary>
    const int DamagesAtOnce = 10;

    int Records()
    {
        var profile = Json.Parse(Prepared(Profile.FILE_NAME));
        var victims = RecordsOf(profile).ToArray();
        _random.Shuffle(victims);
        var causes = victims.Take(DamagesAtOnce).Select(DamageRecord).ToList();
        StartWith(new() { [Profile.FILE_NAME] = profile.ToString(Newtonsoft.Json.Formatting.None) }, causes);
        return causes.Count;
    }

    /// <summary>Returns the records of a profile, and those of the events, which are nested in two of the others.</summary>
    static IEnumerable<JObject> RecordsOf(JObject profile)
    {
        var records = profile["Records"]!.Values().OfType<JObject>().ToList();
        return records.Concat(records.SelectMany(record => record["_profiles"] ?? new JArray()).Cast<JObject>());
    }

    /// <summary>Damages a record, and mostly spares its class, which would lose the whole record.</summary>
    string DamageRecord(JObject record)
    {
        var name = _random.Next(8) > 0 ? record.Property(JsonPolymorph.Member) : null;
        name?.Remove();
        if (record.Count > 0)
            _vandal.Damage(record);
        if (name != null)
            record.AddFirst(name);
        return _vandal.Last;
    }

    int SavedGame()
    {
        var text = _vandal.DamageText(Prepared(Profile.FILE_NAME));
        StartWith(new() { [Profile.FILE_NAME] = text }, [$"{Profile.FILE_NAME} {_vandal.Last}"]);
        return 1;
    }

    int OtherFiles()
    {
        var names = _prepared.Keys.Where(name => name != Profile.FILE_NAME).ToArray();
        _random.Shuffle(names);
        var files = new Dictionary<string, string>();
        List<string> causes = [];
        foreach (var name in names.Take(DamagesAtOnce))
        {
            files[name] = _vandal.Damage(Prepared(name));
            causes.Add($"{name} {_vandal.Last}");
        }
        StartWith(files, causes);
        return files.Count;
    }

    void StartWith(Dictionary<string, string> files, List<string> causes)
    {
        _subject = string.Concat(causes.Select(cause => $"\n    {cause}")) + "\n   ";
        _install = Watch;
        _game.Files = _prepared;
        _game.Device.Clock.UtcNow = _now;
        foreach (var (name, text) in files)
            _game.Write(name, text);
        _game.Start();
        CheckProgress(files.GetValueOrDefault(Profile.FILE_NAME));
        Explore(causes.Count);
    }

    /// <summary>Complains if the player's level is lost, though the damage spared it or it has a backup.</summary>
    void CheckProgress(string? profile)
    {
        const string Member = "\"LevelGlobalID\":";
        var level = _game.Player.Progression.GlobalLevelID;
        var isSpared = profile?.Contains(Member) != true || profile.Contains($"{Member}{_level},");
        if (level != _level && isSpared)
            _inspector.Complain("level", $"The player's level is {level} instead of {_level}");
    }

    /// <summary>Looks at what the game makes of its inputs. Some damage is only met in a window, which a visit opens.</summary>
    void Explore(int inputs)
    {
        LookAround();
        _inspector.Count(inputs);
        // A visit takes as long as several starts.
        if (_random.Next(8) > 0)
            return;
        Visit();
        // Not counted, because the player causes some lines too, such as those of a cancelled purchase.
        _inspector.Read(inputs);
    }

    /// <summary>Lets the month's player press what the game shows.</summary>
    void Visit()
    {
        var habits = new Habits { Buys = true };
        new Visitor(_game.Player, habits, _visits, _witness, _random).Play(levels: _random.Next(3));
        _visits.Complaints.ForEach(complaint => _inspector.Complain(complaint, complaint));
        _visits.Complaints.Clear();
    }

    void Watch(DependencyContainer project)
    {
        _witness = new(_visits, project);
        project.Bind(_witness).Eager();
        project.Bind(new FrameWatch(_inspector));
    }

    string Prepared(string file) => Encoding.UTF8.GetString(_prepared[file]).TrimStart('\uFEFF');
}
