namespace Game.Tutorials.UI;

/// <summary>Lifts its element above the tutorial veil while its id is revealed.</summary>
public sealed class TutorialVeilDisplayElement(string id = "") : TutorialElementBase(id)
{
    int? _defaultSorting;

    public bool IsLifted { get; private set; }

    public override void SetVisible(bool visible, int index)
    {
        if (visible == IsLifted || Object.Get<Element>() is not { } element)
            return;
        IsLifted = visible;
        if (visible)
            Lift(element);
        else if (element.Sorting == UISortingLayer.UIForeground)
            element.Sorting = _defaultSorting;
    }

    /// <summary>A lifted element may choose another layer, as the tab menu does for each tab. That one applies later.</summary>
    protected override void LateUpdate(float dt)
    {
        if (IsLifted && Object.Get<Element>() is { Sorting: not UISortingLayer.UIForeground } element)
            Lift(element);
    }

    void Lift(Element element)
    {
        _defaultSorting = element.Sorting;
        element.Sorting = UISortingLayer.UIForeground;
    }
}
