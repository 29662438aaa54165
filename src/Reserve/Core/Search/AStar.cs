namespace Core.Search;

/// <summary>Finds the cheapest path, guided by the graph's heuristic.</summary>
public static class AStar
{
    /// <summary>Returns the vertices from start to goal, both included, or <c>null</c> if there is no path.</summary>
    /// <param name="costDiagonal">Ignored: the graph prices diagonal steps.</param>
    public static List<T>? GetPath<T>(T start, T goal, IGraph<T> grid, float costDiagonal = 0)
        where T : class, IGraphSearchNode =>
        GraphUtility.ConstructPath(GraphUtility.SearchByCost(start, goal, grid, useHeuristic: true), goal);
}
