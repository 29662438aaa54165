using Game.Economy.Offers;
using Game.Services.BuiltIn;
using Game.Tutorials;
using Newtonsoft.Json.Linq;

namespace Month;

/// <summary>Lists the events, offers and tutorials that the shipped content can show.</summary>
static class Repertoire
{
    public const string Event = "event",
        Finish = "finish",
        Offer = "offer",
        Tutorial = "tutorial",
        Window = "window";

    /// <summary>What the content has, but shows only to a studio that has configured a banner advert or a web store.</summary>
    public static IReadOnlyList<string> Dormant { get; } = [Name(Offer, "BannerOffer"), Name(Tutorial, "PaymentLinks")];

    /// <summary>Everything that a long enough stay must meet. An event counts twice: seen, and played to its end.</summary>
    public static SortedSet<string> Read()
    {
        var content = Content.Find();
        SortedSet<string> all = [.. new OfferCatalog(content).Offers.Select(offer => Name(Offer, offer.Name))];
        var calendar = Calendar.Parse(File.ReadAllText(content.PathOf("configs/Calendar.json")));
        foreach (var row in calendar.Campaigns.Where(row => !row.Hidden))
        {
            var config = JObject.Parse(File.ReadAllText(content.PathOf($"campaigns/{row.Folder}/{row.Type}Config.json")));
            all.UnionWith(config.SelectTokens("..OfferConfig.Name").Select(name => Name(Offer, (string)name!)));
            if (config.Properties().All(property => property.Name == nameof(OfferConfig)))
                continue;
            all.Add(Name(Event, row.Folder));
            if (row.Type != "NewsMessage")
                all.Add(Name(Finish, row.Folder));
        }
        foreach (var file in Directory.EnumerateFiles(content.PathOf("configs"), "*Tutorials.json"))
        foreach (var tutorial in TutorialsConfig.Load(content, Path.GetFileNameWithoutExtension(file)).DefaultTutorials)
            all.Add(Name(Tutorial, tutorial.Name));
        all.ExceptWith(Dormant);
        return all;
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
}
