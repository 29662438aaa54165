namespace Kernel.Boosters;

/// <summary>Asks a booster's button to draw attention to itself.</summary>
public sealed class ItemHelperEvent(string type, ItemReference itemReference) : Event(type)
{
    public const string REACT = "ItemHelperEvent.REACT";

    public ItemReference ItemReference => itemReference;
}
