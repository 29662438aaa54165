using Engine.Testing;
using Game.Events.Digger;

namespace Game.Testing;

/// <summary>Digs by clicks in the open main window, knowing where everything lies.</summary>
static class DiggerPlay
{
    public const string Row = """{"Type": "Digger", "Start": 0, "Every": 14, "Days": 5}""";

    extension(HeadlessHost host)
    {
        public DiggerModel Digger => host.Get<DiggerManager>().Models.First();

        public void Dig(Position2Int cell) => host.Click(host.Find<DiggerMainWindow>().FieldPanel.GetCellUI(cell)!);

        /// <summary>Opens the closed cells of the first few objects of a type.</summary>
        public void DigOut(DiggerFieldObjectType type, int count = int.MaxValue) =>
            host.Digger.ClosedCells(type, count).ForEach(host.Dig);
    }

    public static List<Position2Int> ClosedCells(
        this DiggerModel digger,
        DiggerFieldObjectType type,
        int count = int.MaxValue
    ) =>
        [
            .. digger
                .Record.FieldObjects.Values.Where(data => data.ObjectType == type && !data.IsUnlocked)
                .Take(count)
                .SelectMany(data => data.Cells())
                .Except(digger.Record.UnlockedCells),
        ];

    /// <summary>Completes the current stage in the model alone, which leaves its prize pending.</summary>
    public static void SkipStage(this DiggerModel digger) =>
        digger.ClosedCells(DiggerFieldObjectType.Gem).ForEach(cell => digger.TryOpenCell(cell, out _));
}
