namespace Core.Search;

/// <summary>Finds the cheapest paths from one vertex.</summary>
public static class Dijkstra
{
    /// <summary>Returns the vertices from start to goal, both included, or <c>null</c> if there is no path.</summary>
    public static List<T>? GetPath<T>(T start, T goal, IGraph<T> grid)
        where T : class, IGraphSearchNode =>
        GetPath(GraphUtility.SearchByCost(start, goal, grid, useHeuristic: false), goal);

    /// <summary>Searches outwards from a vertex and returns the parent of every vertex that it reaches.</summary>
    public static Dictionary<T, T?> GetPaths<T>(T goal, IGraph<T> grid)
        where T : class, IGraphSearchNode => GraphUtility.SearchByCost(goal, null, grid, useHeuristic: false);

    /// <inheritdoc cref="GraphUtility.ConstructPath"/>
    public static List<T>? GetPath<T>(IReadOnlyDictionary<T, T?> cameFrom, T goal)
        where T : class => GraphUtility.ConstructPath(cameFrom, goal);
}
