namespace Kernel.Level;

/// <summary>Can be covered by objects of a higher layer, and is out of reach until they have gone.</summary>
public interface IOverlapping
{
    bool IsOverlapped { get; }
    void AddOverlap(int id);
    void RemoveOverlap(int id);
}
