namespace Kernel.Animations;

/// <summary>A model whose view is looked up by id.</summary>
public interface IGraphModel
{
    int ID { get; }
}

/// <summary>The data that a graph's animations present.</summary>
public interface IGraphDataContext;

/// <summary>Supplies the extra text that a view shows in the level editor.</summary>
public interface IGraphViewFormat
{
    string Format(IGraphModel model);
}
