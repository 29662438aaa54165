namespace Core.Search;

/// <summary>Finds the paths with the fewest steps, whatever they cost.</summary>
public static class BreadthFirstSearch
{
    /// <inheritdoc cref="Dijkstra.GetPath{T}(T, T, IGraph{T})"/>
    public static List<T>? GetPath<T>(T start, T goal, IGraph<T> grid)
        where T : class, IGraphSearchNode => GetPath(Search(start, goal, grid), goal);

    /// <inheritdoc cref="Dijkstra.GetPaths"/>
    public static Dictionary<T, T?> GetPaths<T>(T goal, IGraph<T> grid)
        where T : class, IGraphSearchNode => Search(goal, null, grid);

    /// <inheritdoc cref="GraphUtility.ConstructPath"/>
    public static List<T>? GetPath<T>(IReadOnlyDictionary<T, T?> cameFrom, T goal)
        where T : class => GraphUtility.ConstructPath(cameFrom, goal);

    static Dictionary<T, T?> Search<T>(T start, T? goal, IGraph<T> grid)
        where T : class, IGraphSearchNode
    {
        if (start == null)
            throw new ArgumentNullException(nameof(start), "The given start vertex must not be null!");
        if (grid == null)
            throw new ArgumentNullException(nameof(grid), "The given grid must not be null!");
        var cameFrom = new Dictionary<T, T?> { [start] = null };
        var frontier = new Queue<T>([start]);
        while (frontier.TryDequeue(out var current) && !current.Equals(goal))
        {
            foreach (var next in grid.GetNeighbors(current))
            {
                if (!next.Impassable && cameFrom.TryAdd(next, current))
                    frontier.Enqueue(next);
            }
        }
        return cameFrom;
    }
}
