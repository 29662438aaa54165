namespace Core.UI;

/// <summary>A layout whose children are fixed slots for a small number of elements.</summary>
public sealed class PatternLayout : Element
{
    /// <summary>Moves each element into its slot.</summary>
    /// <param name="accurately">Whether every slot must be filled.</param>
    /// <returns><c>false</c> if the number of elements does not fit, in which case none is moved.</returns>
    public bool TryApply(IReadOnlyList<Element> elements, bool accurately)
    {
        var places = Object.Children;
        if (elements.Count > places.Count || accurately && elements.Count < places.Count)
            return false;
        for (var i = 0; i < elements.Count; i++)
            elements[i].Object.SetParentAndReset(places[i]);
        return true;
    }
}
