using Engine.Graphics;
using Game.Art;
using Game.Skins;

namespace Game.Meta.Home;

/// <summary>The background of the home screen and its tabs.</summary>
public sealed class MetaSky : Element, IDrawn
{
    Sprite? _sky;

    public MetaSky() => Object.Add(new BackgroundSkinView(sky => _sky = new(theme => HomeArt.Sky(theme, sky))));

    public void Draw(Painter painter)
    {
        if (_sky != null)
            painter.Draw(_sky, default, Size);
    }
}
