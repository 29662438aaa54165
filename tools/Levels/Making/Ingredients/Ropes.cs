using System.Numerics;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.Ropes;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Ties two neighbors together. A pair that delays uncovering something is preferred.</summary>
sealed class Ropes() : Link("ropes", Effect.None)
{
    const float MaxGap = 1.1f,
        MaxMisalignment = 0.7f;

    public override DressingStage Stage => DressingStage.Structure;

    public override Predicate<LevelData> Removal => level => Clear(level.ContainerRopes);

    public override bool Dress(Dressing dressing)
    {
        var free = dressing.Undressed();
        var (first, second) = free.SelectMany(first => free.Select(second => (First: first, Second: second)))
            .Where(pair => pair.First.Completed < pair.Second.Completed && AreNeighbors(pair.First, pair.Second))
            .Where(pair => dressing.Below(pair.First).All(below => below.FirstUse > pair.Second.Completed))
            .OrderByDescending(pair => dressing.Below(pair.First).Any())
            .FirstOrDefault();
        if (first == null)
            return false;

        Join(dressing.Level, first.Record, second.Record);
        first.Removed = second.Completed;
        foreach (var below in dressing.Below(first))
            below.Opens = Math.Max(below.Opens, first.Removed);
        first.IsDressed = true;
        second.IsDressed = true;
        return true;
    }

    /// <summary>Ties a container to another on the ground, preferably one that covers something: it will leave later.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        var first = dressing.Plain.OrderBy(container => container.Below == null).FirstOrDefault();
        var second = dressing.Plain.Find(other => other.Below == null && other != first?.Ground);
        return first != null && second != null && first.Add(new(Name, second.Name));
    }

    public override bool Reaches(SketchContainer container, SketchContainer other) =>
        IsShort(
            container.Position - other.Position,
            new Vector2(container.Size.X + other.Size.X, container.Size.Y + other.Size.Y)
                * ContainerModel.HALF_SLOT_SIZE
        );

    protected override void Join(LevelData level, ContainerData container, ContainerData other)
    {
        var rope = level.Attach(container, new ContainerRopeData());
        var end = level.Attach(other, new ContainerRopeData { Linked = { rope.ID } });
        rope.Linked.Add(end.ID);
    }

    static bool AreNeighbors(TimedContainer a, TimedContainer b) =>
        a.Record.Position.Z == b.Record.Position.Z
        && IsShort(
            a.Rect.Center - b.Rect.Center,
            new Vector2(a.Rect.Width + b.Rect.Width, a.Rect.Height + b.Rect.Height) / 2
        );

    /// <param name="reach">The distance at which the containers touch.</param>
    static bool IsShort(Vector2 distance, Vector2 reach)
    {
        distance = Vector2.Abs(distance);
        var gap = distance - reach;
        return Math.Min(distance.X, distance.Y) < MaxMisalignment && Math.Max(gap.X, gap.Y) is > 0 and < MaxGap;
    }
}
