using Engine.Graphics;
using Kernel.Animations;
using Kernel.View;

namespace Kernel.Mechanics.PairBlockers;

/// <summary>Draws a key, or scissors in the color of the cord they cut, on top of a block.</summary>
public sealed class ContainerPairKeyView : LevelObjectView<ContainerPairKeyModel>, IFadeAbleView
{
    /// <summary>The depth relative to the block, which is attached at the same place.</summary>
    const float AboveBlock = -0.06f;

    Sprite _sprite = null!;
    Color _tint;

    public override void UpdateView(IGraphViewFormat? format = null)
    {
        _sprite =
            Model.BlockerSkin == ContainerPairBlockerSkin.KeyLock
                ? PairBlockerArt.Keys[Views.Palette.KeyLockItemActive]
                : PairBlockerArt.Scissors[Views.Palette.GetBlockColorPalette(Model.Color)];
        SetFade(Model.IsBlocked && format == null ? 1 : 0);
    }

    public void SetFade(float value) => _tint = Color.Lerp(Color.White, Views.Palette.SlotsInactiveColor, value);

    protected override void Added() =>
        DrawnPart.AddTo(Object, AboveBlock, painter => painter.DrawAt(_sprite, new(24, -32), _tint, 0.8f));

    protected override void OnInitialize() => UpdateView();
}
