namespace Core.Search;

/// <summary>A graph that can be searched for shortest paths.</summary>
public interface IGraph<T>
{
    bool IsAdjacent(T vertexA, T vertexB);

    /// <summary>Returns the vertices one step away. Their order decides between paths of equal cost.</summary>
    IEnumerable<T> GetNeighbors(T vertex);

    /// <summary>Returns the cost of the step from the first vertex to the second. It must not be negative.</summary>
    float GetCost(T vertexA, T vertexB);

    /// <summary>Returns the cost of the cheapest step from a vertex.</summary>
    float GetCostLowest(T vertex);

    float GetDistance(T vertexA, T vertexB);

    /// <summary>Estimates the cost between two vertices. A* finds the cheapest path if this is never too high.</summary>
    float GetHeuristic(T vertexA, T vertexB);
}

/// <summary>A vertex of an <see cref="IGraph{T}"/>.</summary>
public interface IGraphSearchNode
{
    float Cost { get; set; }

    /// <summary>Whether searches must not enter the vertex. The start of a search is not tested.</summary>
    bool Impassable { get; }
}
