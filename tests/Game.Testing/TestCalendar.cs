using Engine.Testing;
using Game.Services.BuiltIn;
using Game.Services.Campaigns;
using Newtonsoft.Json.Linq;

namespace Game.Testing;

/// <summary>
/// A calendar that a test edits, in place of the shipped one. It starts empty, with its epoch at a given time and a
/// copy of the shipped campaign folders. The game reads it again at every manifest load.
/// </summary>
public sealed class TestCalendar : IDisposable
{
    readonly string _root = TempFolders.Create("calendar");
    readonly JObject _calendar;

    public TestCalendar(DateTime epoch)
    {
        _calendar = new() { ["Epoch"] = epoch, ["Campaigns"] = new JArray() };
        Save();
        var shipped = Content.Find().PathOf("campaigns");
        foreach (var file in Directory.EnumerateFiles(shipped, "*", SearchOption.AllDirectories))
            Write(Path.GetRelativePath(shipped, file), File.ReadAllBytes(file));
    }

    public string CalendarPath => Path.Combine(_root, "Calendar.json");
    public string Folder => Path.Combine(_root, "campaigns");

    /// <summary>Call after the game's installer. Also adds the campaign type of <see cref="TestEventModel"/>.</summary>
    public void Install(DependencyContainer project)
    {
        var library = project.Get<CampaignLibrary>();
        library.CalendarPath = CalendarPath;
        library.Folder = Folder;
        project.Get<LCSettings>().Add(new LCConfiguration(TestEventModel.SUPERTYPE, TestEventModel.TYPE, 1));
    }

    /// <summary>Replaces the rows, given as JSON objects.</summary>
    public TestCalendar SetRows(params IEnumerable<string> rows)
    {
        _calendar["Campaigns"] = new JArray(rows.Select(Json.Parse));
        return Save();
    }

    /// <summary>Replaces the remote parameters, given as a JSON object.</summary>
    public TestCalendar SetParameters(string parameters)
    {
        _calendar["Parameters"] = Json.Parse(parameters);
        return Save();
    }

    /// <summary>Writes a campaign's file, such as "Spring/TestEventConfig.json". It applies at the next start.</summary>
    public TestCalendar Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <inheritdoc cref="Write(string, string)"/>
    public TestCalendar Write(string path, byte[] data)
    {
        var file = Path.Combine(Folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, data);
        return this;
    }

    public void Dispose() => Directory.Delete(_root, recursive: true);

    TestCalendar Save()
    {
        File.WriteAllText(CalendarPath, _calendar.ToString());
        return this;
    }
}
