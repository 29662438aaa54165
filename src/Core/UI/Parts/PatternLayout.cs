using System.Numerics;

namespace Core.UI;

/// <summary>Fixed places for a few things: its children, in their order.</summary>
public sealed class PatternLayout : Element
{
    /// <summary>Hangs each element into its place.</summary>
    /// <param name="accurately">Leave no place empty.</param>
    /// <returns>False: their number does not suit, and nothing has moved.</returns>
    public bool TryApply(IReadOnlyList<Element> elements, bool accurately)
    {
        var places = Object.Children;
        if (elements.Count > places.Count || accurately && elements.Count < places.Count)
            return false;
        for (var i = 0; i < elements.Count; i++)
        {
            elements[i].Object.MoveTo(places[i]);
            elements[i].Object.Scale = Vector3.One;
        }
        return true;
    }
}
