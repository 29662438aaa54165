using Kernel.Mechanics.LinkedLids;

namespace Levels.Making.Ingredients;

/// <summary>Puts a lid on one container, and antennas on the last containers completed before it is needed.</summary>
sealed class LinkedLid : Ingredient
{
    const int MaxAntennas = 2;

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

            var lid = dressing.Attach(container.Record, new LinkedLidBlockerData());
            foreach (var owner in antennas)
                lid.Links.Add(dressing.Attach(owner.Record, new LinkedLidConnectionData { LidIds = { lid.ID } }).ID);
            container.IsDressed = true;
            container.IsLocked = true;
            return true;
        }
        return false;
    }
}
