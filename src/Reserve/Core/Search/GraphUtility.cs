namespace Core.Search;

public static class GraphUtility
{
    /// <summary>Returns the vertices from the start of a search to the goal, or <c>null</c> if it was not reached.</summary>
    /// <param name="cameFrom">The vertex from which each vertex was reached; <c>null</c> for the start.</param>
    public static List<T>? ConstructPath<T>(IReadOnlyDictionary<T, T?> cameFrom, T? goal)
        where T : class
    {
        if (goal == null || !cameFrom.ContainsKey(goal))
            return null;
        var path = new List<T>();
        for (var vertex = goal; vertex != null; vertex = cameFrom[vertex])
            path.Add(vertex);
        path.Reverse();
        return path;
    }

    /// <summary>Expands the cheapest vertex first. Without a goal, it reaches everything that can be reached.</summary>
    /// <exception cref="InvalidOperationException">A step has a negative cost.</exception>
    internal static Dictionary<T, T?> SearchByCost<T>(T start, T? goal, IGraph<T> grid, bool useHeuristic)
        where T : class, IGraphSearchNode
    {
        var costs = new Dictionary<T, float> { [start] = 0 };
        var cameFrom = new Dictionary<T, T?> { [start] = null };

        // PriorityQueue is not stable: the counter serves equal priorities in the order in which they were enqueued.
        var frontier = new PriorityQueue<T, (float Priority, int Order)>();
        var order = 0;
        frontier.Enqueue(start, (0, order++));
        while (frontier.TryDequeue(out var current, out _) && !current.Equals(goal))
        {
            foreach (var next in grid.GetNeighbors(current))
            {
                if (next.Impassable)
                    continue;
                var step = grid.GetCost(current, next);
                if (step is < 0 or float.NaN)
                    throw new InvalidOperationException($"The step from {current} to {next} costs {step}");
                var cost = costs[current] + step;
                if (costs.TryGetValue(next, out var known) && known <= cost)
                    continue;
                costs[next] = cost;
                cameFrom[next] = current;
                frontier.Enqueue(next, (useHeuristic ? cost + grid.GetHeuristic(goal!, next) : cost, order++));
            }
        }
        return cameFrom;
    }
}
