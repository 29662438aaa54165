using System.Text;
using Engine.Testing;
using Kernel.Containers;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Tests.Session;

namespace Kernel.Tests.Level;

/// <summary>A level file either plays or is rejected with a one-line error.</summary>
public class BrokenLevelTests
{
    [Theory]
    [InlineData(
        "\"ID\": 3,",
        "\"ID\": 2,",
        "[LevelData] ConveyorSegmentData 2 has the id of another ConveyorSegmentData"
    )]
    [InlineData(
        "\"LinkedId\": 5",
        "\"LinkedId\": 500",
        "[LevelData] ConveyorSegmentData 4 refers to 500, which is not of type ConveyorSegmentData"
    )]
    [InlineData("\"IsStart\": true", "\"IsStart\": false", "[LevelModel] Can't find start of conveyor")]
    [InlineData("\"AmountSlots\": 12", "\"AmountSlots\": 2000000000", "[LevelData] AmountSlots")]
    [InlineData("\"LinkedId\": 5", "\"LinkedId\": 7", "[LevelModel] No path leads from segment 4 through segment 7")]
    [InlineData(
        "\"Size\": \"3;3\"",
        "\"Size\": \"3;1\"",
        "[LevelData] ContainerData 21 has more cells than places for them"
    )]
    [InlineData(
        "\"Position\": \"-3;3\"",
        "\"Position\": \"NaN;3\"",
        "[LevelData] ConveyorSegmentData 1 lies off the field"
    )]
    [InlineData(
        "\"OwnerID\": 26",
        "\"OwnerID\": 25000",
        "[LevelData] BlockColorData 62 refers to 25000, which is not of type ObjectData"
    )]
    public void The_faulty_record_is_named(string from, string to, string expected)
    {
        var text = TestData.Read("first.json");
        var at = text.IndexOf(from, StringComparison.Ordinal);
        Assert.True(at >= 0, "The level file has no " + from);

        var level = LevelData.Parse(string.Concat(text.AsSpan(0, at), to, text.AsSpan(at + from.Length)));

        Assert.Equal(expected, Assert.Throws<InvalidDataException>(() => TestLevel.Load(level)).Message);
    }

    [Fact]
    public void Orphaned_records_are_ignored()
    {
        var test = new TestLevel();
        test.Container("0:1 1:0");
        var lost = test.Container("2:2");
        test.Data.CellBlocks.Remove(lost);
        var segment = new ConveyorSegmentData
        {
            ID = test.Data.GetNextInstanceId(),
            Type = SegmentType.Line,
            Position = new(9, 9),
        };
        segment.Links.AddRange([new(), new() { Type = SegmentLinkType.Output }]);
        test.Segments.Add(segment);

        using var session = new TestSession(test.Data, session =>
            session.Host.Expect($"[LevelModel] Can't find CellBlockModel with ID {lost.ID}")
        ).Begin();
        foreach (var cell in test.Data.CellSlots.SkipLast(1))
            Assert.True(session.Tap(cell.ID));

        session.Host.Until(() => session.Level.Locked == LockedValue.Win);
    }

    [Fact]
    public void No_damage_to_a_file_crashes_the_game()
    {
        using var errors = new LoggedErrors();
        var random = new Random(7);
        string[] texts = [TestData.Read("first.json"), TestData.Read("every-kind.json"), TestData.Read("036.json")];
        var (refused, sound) = (0, 0);
        const int Tries = 3000;
        for (var i = 0; i < Tries; i++)
        {
            errors.Texts.Clear();
            var text = Damage(texts[i % texts.Length], random);
            try
            {
                var level = TestLevel.Load(LevelData.Parse(text));
                level.UserProcesses = 1;
                level.CheckLevelState();
                if (errors.Texts.Count == 0 && ++sound % 5 == 0)
                    Play(text);
            }
            catch (InvalidDataException ex)
            {
                refused++;
                Assert.DoesNotContain('\n', ex.Message);
            }
        }
        Assert.InRange(refused, Tries / 10, Tries * 9 / 10);
        Assert.True(sound > Tries / 10);
    }

    static void Play(string text)
    {
        using var session = new TestSession(text).Begin();
        foreach (var slot in session.Level.GetObjects<ContainerSlotModel>().Take(5))
            session.Tap(slot.ID);
        session.Host.Step(60);
    }

    /// <summary>Changes a few numbers or characters, or truncates the text.</summary>
    static string Damage(string text, Random random)
    {
        var damaged = new StringBuilder(text);
        for (var left = random.Next(1, 4); left > 0; left--)
        {
            var at = random.Next(damaged.Length);
            switch (random.Next(12))
            {
                case 0:
                    damaged.Length = at;
                    return damaged.ToString();
                case 1:
                    damaged[at] = (char)random.Next(32, 127);
                    break;
                default:
                    while (at < damaged.Length && !char.IsAsciiDigit(damaged[at]))
                        at++;
                    if (at == damaged.Length)
                        break;
                    damaged
                        .Remove(at, 1)
                        .Insert(at, random.Next(4) == 0 ? "-" + random.Next(10) : random.Next(100).ToString());
                    break;
            }
        }
        return damaged.ToString();
    }
}
