using Engine.Testing;
using Kernel.Mechanics.PictureBoxes;
using Kernel.Tests.Session;

namespace Bench.Figures;

/// <summary>Measures a picture twice as wide as the gallery's largest: its idle conveyor, and then its frames.</summary>
sealed class LargePictureFigure : FrameFigure
{
    public const int Side = 32;

    const int Riders = 60,
        Steps = 600;

    protected override string Subject => $"{Side} × {Side} picture cells";
    protected override int LevelID => WindowedGame.LargePictureLevelID;
    protected override int CellCount => Side * Side;
    protected override (double Median, double Slowest) Target => (3, 8);

    public override void Measure()
    {
        MeasureIdleConveyor();
        base.Measure();
    }

    static void MeasureIdleConveyor()
    {
        using var session = new TestSession(CrowdedLevel.MakePicture(Side)).Begin();
        var (level, host) = (session.Level, session.Host);
        host.Until(() => !session.Graph.IsLockedAny);
        // Blocks of one color find no place, because none of them frees a cell of that color.
        foreach (var cell in level.GetObjects<PictureSlotModel>().Where(cell => cell is { Color: 0, CanExtract: true }))
        {
            if (CountRiders() == Riders)
                break;
            session.Tap(cell.ID);
            host.Until(() => level.ConveyorUnloaderModel.ItemsCount == 0 && !session.Graph.IsLockedAny, frames: 3000);
        }
        if (CountRiders() != Riders)
            throw new InvalidOperationException($"{CountRiders()} blocks ride the conveyor");

        host.Step(Steps);
        Report(
            $"allocated by {Steps} steps of {Riders} riders round the picture",
            Allocations.Of(() => host.Step(Steps)),
            "bytes",
            0
        );

        int CountRiders() => level.Conveyor.Slots.Count(slot => !slot.IsEmpty);
    }
}
