using Kernel.Level;
using Levels.Ideas;

namespace Levels.Making.Ingredients;

/// <summary>Shows one layer at a time. The search plays it as if every container covered all lower layers.</summary>
sealed class Fog() : Ingredient("fog", Effect.None)
{
    const int MinVisible = 3;

    public override DressingStage Stage => DressingStage.Structure;

    public override Predicate<LevelData> Removal =>
        level =>
        {
            var had = level.VisibleLayers > 0;
            level.VisibleLayers = 0;
            return had;
        };

    public override void Prepare(Draft draft)
    {
        // A top layer of one or two containers would leave nothing to decide.
        var top = Math.Min(-1, draft.Containers.Min(container => container.Record.Position.Z));
        var missing =
            Math.Max(MinVisible, draft.Containers.Count / 2)
            - draft.Containers.Count(container => container.Record.Position.Z == top);
        var loose = draft.Containers.Where(container =>
            container is { Covers.Count: 0, CoveredBy.Count: 0, Record.Position.Z: 0 }
        );
        foreach (var container in loose.OrderBy(_ => draft.Rng.Next()).Take(missing).ToList())
            container.Record.Position = container.Record.Position with { Z = top };

        foreach (var cover in draft.Containers)
        foreach (var below in draft.Containers.Where(below => below.Record.Position.Z > cover.Record.Position.Z))
            draft.Postpone(below, until: cover);
    }

    public override bool Dress(Dressing dressing)
    {
        foreach (var cover in dressing.Containers)
        foreach (var below in dressing.Containers.Where(below => below.Record.Position.Z > cover.Record.Position.Z))
            below.Opens = Math.Max(below.Opens, cover.Removed);
        dressing.Level.VisibleLayers = 1;
        return dressing.Containers.DistinctBy(container => container.Record.Position.Z).Count() > 1;
    }

    /// <summary>Hides what follows the first part.</summary>
    public override bool Dress(SketchDressing dressing)
    {
        Raise(dressing.Containers.Take(dressing.FirstPart));
        return dressing.FirstPart > 0 && dressing.FirstPart < dressing.Containers.Count && dressing.AddExtra(Name);
    }

    public override void Write(SketchWriter writer, string value) =>
        writer.Level.VisibleLayers = writer.Containers.Max(container => container.Raised);

    /// <summary>Raises containers above the fog.</summary>
    public static void Raise(IEnumerable<SketchContainer> containers)
    {
        var raised = containers.ToList();
        var layers = raised.Select(container => container.Layer + 1).DefaultIfEmpty(0).Max();
        foreach (var container in raised.Where(container => container.Below == null))
            container.Raised = layers;
    }
}
