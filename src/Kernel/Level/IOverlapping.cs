namespace Kernel.Level;

/// <summary>An object that is unreachable while objects of a higher layer cover it.</summary>
public interface IOverlapping
{
    bool IsOverlapped { get; }
    void AddOverlap(int id);
    void RemoveOverlap(int id);
}
