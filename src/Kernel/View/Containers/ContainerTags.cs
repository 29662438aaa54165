using System.Numerics;
using Engine.Graphics;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.Level;

namespace Kernel.View;

/// <summary>
/// Shows what a container requires while blocks hide its wells: one tag on the rim if all slots require the same
/// block, otherwise a small tag on every slot whose wrong block is raised by the pointer.
/// </summary>
sealed class ContainerTags(ContainerView container) : Component, IDrawn
{
    const float RimTagSize = 54;
    const float SlotTagSize = 40;

    /// <summary>The position of a slot's tag relative to the slot's center.</summary>
    static readonly Vector2 SlotCorner = new(28, 29);

    static readonly SpriteSet<(BlockColorPalette Color, BlockShape Shape, float Size)> Tags = new(static look =>
        TrayArt.Tag(look.Color, look.Shape, look.Size)
    );

    public float Alpha { get; set; }

    public void Draw(Painter painter)
    {
        var slots = container.Slots;
        if (Alpha <= 0 || slots.Count == 0)
            return;
        if (!slots[0].IsMixed)
        {
            var rows = container.QuarterTurns % 2 == 0 ? container.Model.Size.Y : container.Model.Size.X;
            Draw(painter, slots[0], new(0, rows * 50 + TrayArt.Rim - 3), RimTagSize, Alpha);
            return;
        }
        for (var i = 0; i < slots.Count; i++)
        {
            var slot = slots[i].Model;
            var raise = slot.IsEmpty || slot.HasInstalledBlock ? 0 : container.RaiseOf(slot.Block!);
            if (raise == 0)
                continue;
            var position = Rect2D.Rotate(slot.Position, container.QuarterTurns * MathF.PI / 2);
            var center = new Vector2(position.X, -position.Y) / LevelScene.UnitSize;
            Draw(painter, slots[i], center + SlotCorner, SlotTagSize, Alpha * Math.Min(1, 4 * raise));
        }
    }

    static void Draw(Painter painter, ContainerSlotView slot, Vector2 center, float size, float alpha)
    {
        if (slot.Required is not var (color, shape))
            return;
        var tag = Tags[(color, shape, size)];
        painter.Draw(tag, center - tag.Size / 2, tag.Size, Color.White.Fade(alpha));
    }
}
