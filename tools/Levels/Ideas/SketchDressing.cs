using Levels.Making.Ingredients;

namespace Levels.Ideas;

/// <summary>Offers the containers of a composed level to its ingredients, in random order.</summary>
/// <param name="containers">The containers so far. An ingredient may add some.</param>
/// <param name="extras">What stands beside them.</param>
/// <param name="firstPart">How many of them the player meets first.</param>
sealed class SketchDressing(List<SketchContainer> containers, List<SketchFeature> extras, int firstPart, Random random)
{
    public List<SketchContainer> Containers => containers;
    public int FirstPart => firstPart;
    public Random Random => random;

    /// <summary>The containers without any ingredient.</summary>
    public List<SketchContainer> Free =>
        Shuffled(containers.Where(container => !container.IsCrate && container.Features.Count == 0));

    /// <summary>The containers whose blocks are still as they were. A cover may lie on them.</summary>
    public List<SketchContainer> Plain => Shuffled(containers.Where(IsPlain));

    /// <summary>The plain containers that cannot be used at first.</summary>
    public List<SketchContainer> Hidden =>
        Shuffled(containers.Where(container => IsPlain(container) && (container.IsClosed || IsCovered(container))));

    /// <summary>The plain containers that lie on nothing, carry nothing and have no lock, whose keys would be left over.</summary>
    public List<SketchContainer> Standing =>
        Plain.FindAll(container =>
            container.Below == null
            && !IsCovered(container)
            && container.Features.TrueForAll(feature => feature.Ingredient.PartName == null)
        );

    /// <summary>What the player sees of hidden groups, so that nothing jumps or ticks out of the blue.</summary>
    public IEnumerable<(SketchContainer Owner, List<int> Cells)> Sleeping =>
        Hidden
            .SelectMany(GroupsOf)
            .Select(group => (group.Owner, Cells: group.Cells.FindAll(cell => IsInSight(group.Owner, cell))))
            .Where(group => group.Cells.Count > 0);

    /// <summary>Returns the groups of misplaced blocks that a tap takes together.</summary>
    public IEnumerable<(SketchContainer Owner, List<int> Cells)> GroupsOf(SketchContainer container) =>
        Shuffled(container.Groups()).Select(cells => (container, cells));

    /// <summary>Takes groups out of the containers, neighbors of different kinds. Returns fewer if there are not enough.</summary>
    public List<string> TakeGroups(int count)
    {
        const int MaxLength = 3;
        var taken = new List<string>();
        foreach (var (owner, cells) in Shuffled(Plain.SelectMany(GroupsOf)))
            if (
                taken.Count < count
                && cells.Count <= MaxLength
                && (taken.Count == 0 || taken[^1][0] != owner.Holds[cells[0]])
            )
                taken.Add(owner.Take(cells));
        return taken;
    }

    /// <summary>Adds a feature to a container that has none. Returns <c>false</c> if there is no such container.</summary>
    public bool AddToFree(SketchFeature feature) => Free is [var container, ..] && container.Add(feature);

    /// <summary>Adds an ingredient to the first of some groups. Returns <c>false</c> if there is none.</summary>
    public bool AddToCells(
        string name,
        IEnumerable<(SketchContainer Owner, List<int> Cells)> groups,
        int maxCells = int.MaxValue,
        string value = ""
    )
    {
        var (owner, cells) = groups.FirstOrDefault();
        return owner != null && owner.Add(new(name, [.. cells.Take(maxCells)], value));
    }

    /// <summary>Adds an ingredient beside the containers.</summary>
    /// <returns><c>true</c></returns>
    public bool AddExtra(string name, string value = "")
    {
        extras.Add(new(name, value));
        return true;
    }

    public List<T> Shuffled<T>(IEnumerable<T> items) => [.. items.OrderBy(_ => random.Next())];

    static bool IsPlain(SketchContainer container) =>
        !container.IsCrate && container.Features.TrueForAll(feature => feature.Closes);

    bool IsCovered(SketchContainer container) => containers.Exists(other => other.Below == container);

    /// <summary>Whether a cell is in the row or column that a cover leaves free.</summary>
    bool IsInSight(SketchContainer container, int cell)
    {
        if (containers.Find(other => other.Below == container) is not { } cover)
            return true;
        var (place, last) = cover.IsTurned
            ? (cell % container.Size.X, container.Size.X - 1)
            : (cell / container.Size.X, container.Size.Y - 1);
        return place == (cover.LiesLow ? 0 : last);
    }
}
