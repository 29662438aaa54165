using Kernel.Containers;
using Kernel.Mechanics.FlippingContainers;

namespace Levels.Making.Ingredients;

/// <summary>Gives a container a back side. The search plays the pair as one container that covers another.</summary>
sealed class FlippingPair : Ingredient
{
    public override DressingStage Stage => DressingStage.Structure;

    public override void Prepare(Draft draft)
    {
        var front = draft
            .Containers.Where(container => container is { Covers.Count: 0, IsCrate: false })
            .Random(draft.Rng)!;
        var record = new ContainerData
        {
            ID = draft.Level.GetNextInstanceId(),
            Size = front.Size,
            Position = front.Record.Position,
        };
        record.AddObservationSegment(front.Record.SegmentIds);
        var back = new DraftContainer(record);
        Array.Fill(back.Targets, draft.NextKind());
        draft.Level.CellBlocks.Add(record);
        draft.Containers.Add(back);
        Draft.Cover(front, back);
    }

    public override bool Dress(Dressing dressing)
    {
        var (front, back) = dressing
            .Containers.SelectMany(front => dressing.Below(front).Select(back => (Front: front, Back: back)))
            .First(pair => pair.Front.Record.Position == pair.Back.Record.Position);
        if (front.IsCrate || front.IsDressed || back.IsDressed)
            return false;
        front.Record.CoveredIds.Remove(back.Record.ID);
        dressing.Attach(front.Record, new FlippingContainerData { LinkedID = back.Record.ID, Master = true });
        dressing.Attach(back.Record, new FlippingContainerData { LinkedID = front.Record.ID });
        front.Removed = back.Completed;
        front.IsDressed = true;
        back.IsDressed = true;
        back.IsLocked = true;
        return true;
    }
}
