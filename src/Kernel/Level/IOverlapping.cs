namespace Kernel.Level;

/// <summary>An object that is unreachable while objects of a higher layer cover it.</summary>
public interface IOverlapping
{
    bool IsOverlapped { get; }
    void AddOverlap(int id);
    void RemoveOverlap(int id);
}

/// <summary>An object that is notified when a container or curtain is removed from play.</summary>
internal interface IRemovalObserver
{
    void RemoveOverlappedObject(int id);
}

/// <summary>A grid whose cells are covered one by one, such as a tower. The cells are <see cref="IOverlapping"/>.</summary>
internal interface ICoverableGrid
{
    /// <summary>Returns the cells that an object with the given rectangle covers.</summary>
    IEnumerable<ISlot> GetSlotsUnder(Rect2D rect);
}
