namespace Kernel.Animations;

/// <summary>The data that a graph's animations present.</summary>
public interface IGraphDataContext;
