namespace Kernel.Animations;

/// <summary>A model whose view is looked up by id.</summary>
public interface IGraphModel
{
    int ID { get; }
}
