namespace Game.Tutorials.UI;

/// <summary>Activates another object while its id is revealed.</summary>
public sealed class TutorialDisplayElement(string id, SceneObject target) : TutorialElementBase(id)
{
    public override void SetVisible(bool visible, int index) => target.IsActiveSelf = visible;
}
