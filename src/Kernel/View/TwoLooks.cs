using Engine.Graphics;

namespace Kernel.View;

/// <summary>An open and a resting picture in one place, and the way between them.</summary>
sealed class TwoLooks
{
    readonly WorldSprite _resting, _open;

    public TwoLooks(SceneObject o, float depth)
    {
        _resting = New();
        _open = New();

        WorldSprite New() => o.Add(new WorldSprite { Unit = ViewUnits.Cell, Offset = new(0, 0, depth) });
    }

    public void Show(Sprite? open, Sprite? resting) => (_open.Sprite, _resting.Sprite) = (open, resting);

    /// <summary>The resting one lies below at full strength, so that nothing shines through on the way.</summary>
    public void SetFade(float value)
    {
        _open.Alpha = 1 - Math.Clamp(value, 0, 1);
        _resting.Alpha = value > 0 ? 1 : 0;
    }
}
