using Game.Economy.Offers;
using Game.Requirements;
using Game.Services.BuiltIn;
using Game.Tutorials;

namespace Month;

/// <summary>Something to meet, and where to look for it.</summary>
/// <param name="Day">The days to wait until its campaign runs.</param>
/// <param name="Level">The only level at which it is shown, if there is one.</param>
sealed record Sight(string Kind, string Name, int Day = 0, int? Level = null)
{
    public override string ToString() => Repertoire.Name(Kind, Name);
}

/// <summary>Lists the events, offers and tutorials that the shipped content can show.</summary>
static class Repertoire
{
    public const string Event = "event",
        Finish = "finish",
        Offer = "offer",
        Tutorial = "tutorial",
        Window = "window";

    /// <summary>What the content has, but shows only once a studio has configured a banner advert or a web store.</summary>
    public static IReadOnlyList<string> Dormant { get; } = [Name(Offer, "BannerOffer"), Name(Tutorial, "PaymentLinks")];

    /// <summary>Everything that long stays must meet. An event counts twice: seen, and played to its end.</summary>
    public static List<Sight> Read()
    {
        var content = Content.Find();
        var calendar = Calendar.Parse(File.ReadAllText(content.PathOf("configs/Calendar.json")));
        var rows = calendar.Campaigns.Where(row => !row.Hidden).ToList();
        var today = (new FixedClock().UtcNow - calendar.Epoch).Days;
        Sight[] all =
        [
            .. rows.SelectMany(row => SightsOf(row, content, DayOf(row))),
            .. from offer in new OfferCatalog(content).Offers
            select new Sight(Offer, offer.Name, DayOf(RowOf(offer.Name))),
            .. from file in Directory.EnumerateFiles(content.PathOf("configs"), "*Tutorials.json").Order()
            from tutorial in TutorialsConfig.Load(content, Path.GetFileNameWithoutExtension(file)).DefaultTutorials
            select new Sight(Tutorial, tutorial.Name, DayOf(RowOf(tutorial.Name)), LevelOf(tutorial)),
        ];
        return [.. all.Where(sight => !Dormant.Contains(sight.ToString()))];

        CalendarRow? RowOf(string name) => rows.Find(row => name.StartsWith(row.Type));

        int DayOf(CalendarRow? row) => row?.Every is { } every ? every - (today - row.Start) % every : 0;
    }

    /// <summary>All windows of the code. Many belong to services that the shipped game does not have.</summary>
    public static IEnumerable<string> Windows() =>
        ReflectionUtils
            .GetAllTypesOf<IWidgetController>()
            .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(IUIComponent)))
            .Select(type => Name(Window, type.Name));

    public static string Name(string kind, string name) => $"{kind} {name}";

    /// <summary>Returns one line for each kind among the names.</summary>
    public static IEnumerable<string> Describe(string header, IEnumerable<string> names) =>
        names
            .Order()
            .Select(name => name.Split(' ', 2))
            .GroupBy(words => words[0], words => words[1])
            .Select(kind => $"{header}, {kind.Key} ({kind.Count()}): {string.Join(", ", kind)}");

    static IEnumerable<Sight> SightsOf(CalendarRow row, Content content, int day)
    {
        var config = Json.Parse(File.ReadAllText(content.PathOf($"campaigns/{row.Folder}/{row.Type}Config.json")));
        if (config.Properties().Any(property => property.Name != nameof(OfferConfig)))
        {
            yield return new(Event, row.Folder, day);
            if (row.Type != "NewsMessage")
                yield return new(Finish, row.Folder, day);
        }
        foreach (var name in config.SelectTokens("..OfferConfig.Name"))
            yield return new(Offer, (string)name!, day);
    }

    static int? LevelOf(TutorialScriptDescriptor tutorial) =>
        tutorial.Requirements.OfType<RequirementCoreLevel>().FirstOrDefault()?.Value + 1;
}
