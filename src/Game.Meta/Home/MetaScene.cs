using Engine.Graphics;

namespace Game.Meta.Home;

/// <summary>The scene of the home screen: the sky, the building and the canvases above them.</summary>
sealed class MetaScene : Element
{
    public MetaScene()
    {
        Add(new Backdrop());
        Add(new MetaSky());
        Add(new UIPool());
    }
}
