using System.Numerics;
using Kernel.Mechanics.Ropes;

namespace Levels.Making.Ingredients;

/// <summary>Ties two neighbors together. A pair that delays uncovering something is preferred.</summary>
sealed class Ropes : Ingredient
{
    const float MaxGap = 1.1f,
        MaxMisalignment = 0.7f;

    public override DressingStage Stage => DressingStage.Structure;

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

        var (a, b) = (
            dressing.Attach(first.Record, new ContainerRopeData()),
            dressing.Attach(second.Record, new ContainerRopeData())
        );
        a.Linked.Add(b.ID);
        b.Linked.Add(a.ID);
        first.Removed = second.Completed;
        foreach (var below in dressing.Below(first))
            below.Opens = Math.Max(below.Opens, first.Removed);
        first.IsDressed = true;
        second.IsDressed = true;
        return true;
    }

    static bool AreNeighbors(TimedContainer a, TimedContainer b)
    {
        var distance = Vector2.Abs(a.Rect.Center - b.Rect.Center);
        var gap = distance - new Vector2(a.Rect.Width + b.Rect.Width, a.Rect.Height + b.Rect.Height) / 2;
        return a.Record.Position.Z == b.Record.Position.Z
            && Math.Min(distance.X, distance.Y) < MaxMisalignment
            && Math.Max(gap.X, gap.Y) is > 0 and < MaxGap;
    }
}
