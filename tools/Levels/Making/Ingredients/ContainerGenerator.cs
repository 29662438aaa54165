using System.Numerics;
using Kernel.Containers;
using Kernel.Level;
using Kernel.Mechanics.Generators;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Queues in a generator containers that the solution needs one after another.</summary>
sealed class ContainerGenerator() : Ingredient("generator", Effect.Stows)
{
    const int MaxContainers = 3;

    public override DressingStage Stage => DressingStage.Structure;

    public override Predicate<LevelData>? Removal => null;

    public override void Prepare(Draft draft) => draft.PostponeOne(MaxContainers - 1);

    public override bool Dress(Dressing dressing)
    {
        var queue = FindQueue(dressing);
        if (queue.Count < 2)
            return false;
        foreach (var (i, container) in queue.Index())
        {
            container.Opens = i == 0 ? -1 : queue[i - 1].Removed;
            container.IsDressed = true;
        }

        AddTo(dressing.Level, queue.ConvertAll(container => container.Record), dressing.Rng);
        return true;
    }

    /// <summary>Lets two or three containers come out of a generator.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        var queue = dressing.Standing.Take(dressing.Random.Next(2, MaxContainers + 1)).ToList();
        foreach (var container in queue)
        {
            container.Features.Clear();
            container.Features.Add(new(Name, ""));
        }
        return queue.Count > 1 && dressing.AddExtra(Name);
    }

    /// <summary>The generator takes its containers once all of them have been written.</summary>
    public override void Write(SketchWriter writer, ContainerData container, string value) { }

    public override void Write(SketchWriter writer, string value)
    {
        var queue = writer
            .Containers.Where(container => container.Features.Exists(feature => feature.Ingredient == this))
            .Select(container => writer.Find(container.Name))
            .ToList();
        AddTo(writer.Level, queue, new(queue[0].ID));
    }

    /// <summary>Moves containers into a generator, which gets a free place.</summary>
    static void AddTo(LevelData level, List<ContainerData> queue, Random random)
    {
        foreach (var container in queue)
        {
            container.Generator = true;
            container.SegmentIds.Clear();
        }
        var area = new GeneratorSpawnAreaData { Direction = random.Next(2) == 0 ? Direction.Right : Direction.Left };
        var generator = new GeneratorData { ID = level.GetNextInstanceId(), SpawnAreas = { area } };
        generator.Containers.AddRange(queue.Select(container => container.ID));
        var bounds = new GeneratorModel(generator).FieldBounds!.Value;
        generator.Position = level.FindRoom(bounds.Size.AsVector2()) - bounds.Center.AsVector2();
        area.SegmentIds.AddRange(
            LevelOverlaps.NearestSegments(
                level,
                new GeneratorSpawnAreaModel(area).CreateRect(generator.Position).Center
            )
        );
        level.AddObject(generator);
    }

    /// <summary>Finds free-standing containers of which each is first used after the previous one has left.</summary>
    static List<TimedContainer> FindQueue(Dressing dressing)
    {
        var queue = new List<TimedContainer>();
        var standing = dressing.Undressed().Where(container => container is { Opens: < 0, Record.CoveredIds.Count: 0 });
        foreach (var container in standing.OrderBy(container => container.Removed))
            if (queue.Count == 0 || queue.Count < MaxContainers && container.FirstUse > queue[^1].Removed)
                queue.Add(container);
        return queue;
    }
}
