using Engine.Graphics;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.Conveyor;

namespace Kernel.View;

/// <summary>Both portals of a pair have the same colour.</summary>
public sealed class ConveyorPortalView : LevelObjectView<ConveyorPortalModel>
{
    static readonly Tone[] Tones = [Theme.Brand, Theme.Gold, Theme.Go, Theme.Stop];

    WorldSprite _portal = null!;

    protected override void Added() => _portal = Object.Add(new WorldSprite { Unit = ViewUnits.Belt, Offset = new(0, 0, Depth.Cover) });

    protected override void OnInitialize() =>
        _portal.Sprite = SharedSprites<Tone>.Of(Tones[Model.ColorIndex % Tones.Length], MachineArt.Portal);
}

/// <summary>A carrier that takes only some blocks shows which.</summary>
public sealed class ConveyorColorSlotView : LevelObjectView<ConveyorColorSlotModel>
{
    WorldSprite _pad = null!;

    readonly record struct Look(BlockColour Colour, BlockShape Shape);

    protected override void Added() => _pad = Object.Add(new WorldSprite { Unit = ViewUnits.Cell, Offset = new(0, 0, Depth.Pad) });

    protected override void OnInitialize() => _pad.Sprite = SharedSprites<Look>.Of(
        new(Views.ColourOf(Model.Color), Model.Shape >= BlockShape.BombCylinder ? BlockShape.Box : Model.Shape),
        static (theme, look) => TrayArt.Pad(theme, look.Colour, look.Shape));
}

/// <summary>Goes down under the block on it.</summary>
public sealed class ConveyorSlotButtonView : LevelObjectView<ConveyorSlotButtonModel>
{
    WorldSprite _button = null!;

    protected override void Added() => _button = Object.Add(new WorldSprite { Unit = ViewUnits.Cell, Offset = new(0, 0, Depth.Pad) });

    protected override void OnInitialize() => _button.Sprite = SharedSprites<bool>.Of(false, static (theme, pressed) => MachineArt.Button(theme, Theme.Gold, pressed));
}
