using Game.MechanicSpoiler;
using Game.Tutorials;
using Newtonsoft.Json.Linq;
using static Kernel.Level.LevelMechanicIds;

namespace Levels;

/// <summary>Puts each mechanic's tutorial and spoiler on the first level that has the mechanic.</summary>
sealed class TutorialPlacing
{
    /// <summary>The level of a tutorial whose mechanic no level has. It never runs.</summary>
    const int Nowhere = 0;

    /// <summary>The mechanic that each descriptor teaches. The other descriptors keep their levels.</summary>
    public static IReadOnlyDictionary<string, string> Taught { get; } =
        new Dictionary<string, string>
        {
            ["Layers"] = MechanicsTable.Layers,
            ["BlackBlocker"] = LockerNdo,
            ["IceBlocker"] = LockerIce,
            ["FlippingContainer"] = FlippingBox,
            ["HalfLocker"] = HalfLocker,
            ["LinkedLidBlocker"] = LinkedLid,
            ["MultiColor"] = Multicolor,
            ["MysteryContainer"] = MysteryBox,
            ["PhantomBox"] = PhantomBox,
            ["SlidingDoor"] = SlidingDoors,
            ["ContainerRope"] = BoxRope,
            ["Curtain"] = Curtain,
            ["ContainerPairBlockerKey"] = KeyAndLock,
            ["ContainerPairBlockerScissor"] = CutAndRope,
            ["Generator"] = Generator,
            ["BlockBox"] = BlockBox,
            ["Bomb"] = Bomb,
            ["ConveyorPainter"] = FigurePaint,
            ["ConveyorColorSlot"] = ConveyorSlot,
            ["FieldBlocks"] = FieldBlocks,
            ["FigureGenerator"] = FigureGenerator,
            ["MysteryBlocks"] = MysteryBlock,
            ["NewForm"] = DifferentForm,
            ["PlagueFigure"] = PlagueFigure,
            ["SpringBlocks"] = SpringFigure,
        };

    public TutorialPlacing()
    {
        var table = MechanicsTable.Read();
        Tutorials = Json.Deserialize<JArray>(File.ReadAllText(TutorialsPath))!;
        foreach (var tutorial in Tutorials)
        {
            if (Taught.TryGetValue(NameOf(tutorial), out var mechanic))
                tutorial["Requirements"]![0]!["Value"] = table[mechanic].FirstOrDefault(Nowhere) - 1;
        }

        Spoiler = Json.Parse(File.ReadAllText(SpoilerPath));
        Spoiler["Settings"] = new JArray(
            table
                .Where(levels => !MechanicsTable.Extras.Contains(levels.Key))
                // Sliding doors come with their buttons, and a level announces only one mechanic.
                .DistinctBy(levels => levels.First())
                .Select(levels => new JObject { ["Key"] = levels.Key, ["LevelUnlock"] = levels.First() })
        );
    }

    public static string TutorialsPath { get; } = Content.Find().PathOf($"configs/{TutorialInstaller.CoreKey}.json");
    public static string SpoilerPath { get; } = Content.Find().PathOfConfig<MechanicsSpoilerRemoteConfig>();

    public JArray Tutorials { get; }
    public JObject Spoiler { get; }

    /// <summary>The tutorials by level. A level can run only one.</summary>
    public ILookup<int, string> Schedule =>
        Tutorials
            .Where(tutorial => LevelOf(tutorial) != Nowhere && IsForOneLevel(tutorial))
            .OrderBy(LevelOf)
            .ToLookup(LevelOf, NameOf);

    public static int Run()
    {
        var placing = new TutorialPlacing();
        File.WriteAllText(TutorialsPath, $"{placing.Tutorials}\n");
        File.WriteAllText(SpoilerPath, $"{placing.Spoiler}\n");
        foreach (var level in placing.Schedule)
            Console.WriteLine(
                $"{level.Key, 4}  {string.Join(", ", level)}{(level.Count() > 1 ? "  (only one of them will run)" : "")}"
            );
        return placing.Schedule.All(level => level.Count() == 1) ? 0 : 1;
    }

    static string NameOf(JToken tutorial) => (string)tutorial["Name"]!;

    static bool IsForOneLevel(JToken tutorial) => (string?)tutorial["Requirements"]![0]!["Operator"] == "==";

    static int LevelOf(JToken tutorial) => (int)tutorial["Requirements"]![0]!["Value"]! + 1;
}
