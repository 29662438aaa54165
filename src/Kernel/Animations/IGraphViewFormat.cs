namespace Kernel.Animations;

/// <summary>Supplies the extra text that a view shows in the level editor.</summary>
public interface IGraphViewFormat
{
    string Format(IGraphModel model);
}
