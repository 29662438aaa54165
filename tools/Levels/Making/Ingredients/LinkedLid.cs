using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.LinkedLids;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Puts a lid on one container, and antennas on the last containers completed before it is needed.</summary>
/// <remarks>In a sketch, the lid names the container with the antenna.</remarks>
sealed class LinkedLid() : Link("lid", Effect.Closes), IGate
{
    const int MaxAntennas = 2;

    public override Predicate<LevelData> Removal =>
        level => Clear(level.LinkedLidBlockers) & Clear(level.LinkedLidConnections);

    public override void Prepare(Draft draft) => draft.PostponeOne(MaxAntennas);

    public override bool Dress(Dressing dressing)
    {
        foreach (var container in dressing.Undressed())
        {
            var antennas = dressing
                .Containers.Where(other =>
                    !other.IsCrate && other.Completed > container.Opens && other.Completed < container.FirstUse
                )
                .OrderByDescending(other => other.Completed)
                .Take(MaxAntennas)
                .ToList();
            if (antennas.Count == 0)
                continue;

            antennas.ForEach(owner => Join(dressing.Level, container.Record, owner.Record));
            container.IsLocked = true;
            return true;
        }
        return false;
    }

    public override bool Dress(SketchDressing dressing) =>
        dressing.Free is [var below, var antenna, ..] && below.Add(new(Name, antenna.Name));

    public SketchFeature WaitFor(SketchContainer last, int before, int closed) => new(Name, last.Name);

    protected override void Join(LevelData level, ContainerData container, ContainerData other)
    {
        var lid = level.LinkedLidBlockers.Find(lid => lid.OwnerID == container.ID)
            ?? level.Attach(container, new LinkedLidBlockerData());
        var antenna = level.LinkedLidConnections.Find(antenna => antenna.OwnerID == other.ID)
            ?? level.Attach(other, new LinkedLidConnectionData());
        antenna.LidIds.Add(lid.ID);
        lid.Links.Add(antenna.ID);
    }
}
