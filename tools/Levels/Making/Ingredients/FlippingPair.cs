using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.FlippingContainers;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Gives a container a back side. The search plays the pair as one container that covers another.</summary>
/// <remarks>In a sketch, the back names its front.</remarks>
sealed class FlippingPair() : Link("flipping", Effect.Stows)
{
    public override DressingStage Stage => DressingStage.Structure;

    public override Predicate<LevelData>? Removal => null;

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
        Join(dressing.Level, back.Record, front.Record);
        front.Removed = back.Completed;
        front.IsDressed = true;
        back.IsLocked = true;
        return true;
    }

    /// <summary>Makes one container the back side of another.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        foreach (var front in dressing.Standing)
            if (dressing.Standing.Find(other => other != front && other.Size == front.Size) is { } back)
            {
                back.Features.Clear();
                return back.Add(new(Name, front.Name));
            }
        return false;
    }

    protected override void Join(LevelData level, ContainerData container, ContainerData other)
    {
        container.Position = other.Position with { Z = container.Position.Z };
        level.Attach(other, new FlippingContainerData { LinkedID = container.ID, Master = true });
        level.Attach(container, new FlippingContainerData { LinkedID = other.ID });
    }
}
