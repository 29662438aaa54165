using Engine.Graphics;
using Kernel.Animations;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.Conveyor;

namespace Kernel.View;

/// <summary>Draws a portal. Both portals of a pair have the same color.</summary>
public sealed class ConveyorPortalView : LevelObjectView<ConveyorPortalModel>, IDrawn
{
    public void Draw(Painter painter) =>
        painter.Draw(
            SharedSprites<Tone>.Of(Views.Palette.GetPortalMaterialByIndex(Model.ColorIndex), MachineArt.Portal)
        );
}

/// <summary>Shows which blocks a restricted conveyor slot accepts.</summary>
public sealed class ConveyorColorSlotView : LevelObjectView<ConveyorColorSlotModel>, IDrawn
{
    Sprite _pad = null!;

    readonly record struct Look(BlockColorPalette Color, BlockShape Shape);

    public void Draw(Painter painter) => painter.Draw(_pad);

    protected override void OnInitialize() => UpdateView();

    public override void UpdateView(IGraphViewFormat? format = null) =>
        _pad = SharedSprites<Look>.Of(
            new(
                Views.Palette.GetBlockColorPalette(Model.Color) with
                {
                    SlotColor = Views.Palette.GetConveyorSlotColorByIndex(Model.Color).ToSkia(),
                },
                Model.Shape >= BlockShape.BombCylinder ? BlockShape.Box : Model.Shape
            ),
            static (theme, look) => TrayArt.Pad(theme, look.Color, look.Shape)
        );
}

/// <summary>Draws the button of a conveyor slot, pressed while the slot holds a block.</summary>
public sealed class ConveyorSlotButtonView : LevelObjectView<ConveyorSlotButtonModel>, IDrawn
{
    ConveyorSlotModel? _slot;

    readonly record struct Look(Tone Tone, bool IsPressed);

    public void Draw(Painter painter) =>
        painter.Draw(
            SharedSprites<Look>.Of(
                new(Views.Palette.ConveyorPlacementButtonPalette, _slot is { IsEmpty: false }),
                static (theme, look) => MachineArt.Button(theme, look.Tone, look.IsPressed)
            )
        );

    protected override void OnInitialize() => Views.Level.TryGetObject(Model.OwnerID, out _slot);
}
