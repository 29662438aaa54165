using Engine.Graphics;
using Game.Art;

namespace Game.Meta.Home;

/// <summary>The background of the home screen and its tabs.</summary>
public sealed class MetaSky : Element, IDrawn
{
    static readonly Sprite Sky = new(HomeArt.Sky);

    public void Draw(Painter painter) => painter.Draw(Sky, default, Size);
}
