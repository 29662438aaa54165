namespace Core.UI;

/// <summary>Keeps its children where they are in right-to-left languages, for those that belong to a picture.</summary>
public sealed class LeftToRight : Element
{
    protected override void ArrangeChildren(bool mirror) => base.ArrangeChildren(mirror: false);
}
