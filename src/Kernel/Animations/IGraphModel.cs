namespace Kernel.Animations;

/// <summary>Something that has a view, filed under its id.</summary>
public interface IGraphModel
{
    int ID { get; }
}

/// <summary>The data that the graph's animations follow.</summary>
public interface IGraphDataContext;

/// <summary>Extra text that a view shows while a level is edited.</summary>
public interface IGraphViewFormat
{
    string Format(IGraphModel model);
}
