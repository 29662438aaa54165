namespace Core.Diagnostics;

/// <summary>A measured span that ends when it is disposed.</summary>
public interface IScope : IDisposable
{
    IScope StartChild(string operation);
}
