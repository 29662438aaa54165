using Engine.Graphics;
using Game.Art;
using Game.Skins;

namespace Game.Meta.Home;

/// <summary>The background of the home screen and its tabs.</summary>
public sealed class MetaSky : Element, IDrawn
{
    Sprite? _sky;

    /// <param name="margins">The backdrop beside the sky in a wide window, which takes the sky's colors.</param>
    public MetaSky(Backdrop? margins = null) =>
        Object.Add(
            new BackgroundSkinView(sky =>
            {
                _sky = new(theme => HomeArt.Sky(theme, sky));
                margins?.SetColors(sky.Top.ToSkia().Deep(0.1f).ToColor(), sky.Foot.ToSkia().Deep(0.14f).ToColor());
            })
        );

    public void Draw(Painter painter)
    {
        if (_sky != null)
            painter.Draw(_sky, default, Size);
    }
}
