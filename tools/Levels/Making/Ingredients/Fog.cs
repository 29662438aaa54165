namespace Levels.Making.Ingredients;

/// <summary>Shows one layer at a time. The search plays it as if every container covered all lower layers.</summary>
sealed class Fog : Ingredient
{
    const int MinVisible = 3;

    public override DressingStage Stage => DressingStage.Structure;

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
}
