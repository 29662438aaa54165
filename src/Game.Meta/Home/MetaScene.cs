using Game.Meta.Building;

namespace Game.Meta.Home;

/// <summary>The scene of the home screen: the sky, the building and the canvases above them.</summary>
sealed class MetaScene : Element
{
    public MetaScene()
    {
        var building = new PresentationView();
        var center = new Element { Place = Place.Center(1, 1, 0, 200) };
        center.Object.Add(new Anchor(TooltipMetaBuildingProgressUpdate.CenterAnchor));
        Add([new MetaSky(), building, center]);
        Add([new TooltipMetaBuildingProgressUpdate(building.Screen), new MetaLockTooltip(), new UIPool()]);
    }
}
