using System.Numerics;
using Engine.Graphics;
using Game.Art;
using Kernel.Art;
using Kernel.Blocks;
using Kernel.Level;
using Kernel.View;

namespace Game.Core.UI;

/// <summary>A part of the picture on a win screen.</summary>
/// <param name="At">Its middle, in units around the middle of the picture.</param>
/// <param name="Hops">Whether it jumps for joy.</param>
public readonly record struct WinPicturePart(Sprite Sprite, Vector2 At, float Angle = 0, bool Hops = false);

/// <summary>
/// Composes the picture on a win screen from the level that was played: its board if that is a picture, a cup after a hard
/// level, otherwise a full container or a podium, in the level's own colors.
/// </summary>
public sealed class WinPicture
{
    /// <summary>Every tenth level is a picture made of containers.</summary>
    const int BoardEvery = 10;

    /// <summary>Far enough apart in the cast that three in a row differ, also from those of the next level.</summary>
    const int CastStep = 5;

    static readonly (BlockColorPalette Color, BlockShape Shape)[] Default =
    [
        (BlockColorPalette.Lemon, BlockShape.Box),
        (BlockColorPalette.Cherry, BlockShape.Box),
        (BlockColorPalette.Sky, BlockShape.Cylinder),
        (BlockColorPalette.Clover, BlockShape.Triangular),
        (BlockColorPalette.Rose, BlockShape.Box),
    ];

    static readonly (Vector2 At, float Angle)[] Corners =
    [
        (new(-275, 150), 18),
        (new(280, 185), -14),
        (new(-290, -125), -10),
        (new(285, -110), -18),
    ];

    readonly LevelModel _level;
    readonly ColorPaletteManager _palette;
    readonly int _number;
    readonly Difficulty _difficulty;
    readonly List<(BlockColorPalette Color, BlockShape Shape)> _blocks;

    /// <param name="number">The number that the player sees.</param>
    public WinPicture(LevelModel level, ColorPaletteManager palette, int number, Difficulty difficulty)
    {
        (_level, _palette) = (level, palette);
        (_number, _difficulty) = (number, difficulty);
        _blocks =
        [
            .. level
                .LevelData.CellSlots.Select(slot => new BlockKey(slot.Color, slot.Shape))
                .Prepend(level.LastCompleted ?? new(-1, default))
                .Where(key => key.Color >= 0)
                .Distinct()
                .Select(key => (palette.GetBlockColorPalette(key.Color), key.Shape)),
        ];
        if (_blocks.Count == 0)
            _blocks = [.. Default];
    }

    /// <summary>The colors of the level's blocks, that of the last completed container first.</summary>
    public IEnumerable<Tone> Tones => _blocks.Select(block => block.Color.Tone);

    public List<WinPicturePart> Compose() =>
        _number % BoardEvery == 0 && _level.LevelData.CellSlots.Count > 0 ? ShowBoard()
        : _difficulty is Difficulty.Hard or Difficulty.SuperHard ? ShowCup()
        : _number % 2 == 0 ? ShowPodium()
        : ShowContainer();

    /// <summary>Shows something of the level itself, such as a finished mosaic, between two visitors.</summary>
    public List<WinPicturePart> Present(Sprite sprite) =>
        [new(sprite, new(0, 20)), Cheer(0, new(-300, -160)), Cheer(1, new(300, -160))];

    List<WinPicturePart> ShowBoard() => Present(WinBoardArt.Draw(_level, _palette));

    List<WinPicturePart> ShowContainer()
    {
        var (color, shape) = _blocks[0];
        return
        [
            new(new(theme => ResultArt.Tray(theme, color, shape)), default),
            .. Corners.Select((corner, index) => new WinPicturePart(BlockAt(index), corner.At, corner.Angle)),
        ];
    }

    List<WinPicturePart> ShowPodium() =>
        [
            new(new(theme => ResultArt.Podium(theme, BlockOf(0), BlockOf(1), BlockOf(2))), new(0, -130)),
            Cheer(0, new(0, 77)),
            Cheer(1, new(-175, -55)),
            Cheer(2, new(175, -55)),
        ];

    List<WinPicturePart> ShowCup() =>
        [
            new(new(theme => ResultArt.FullCup(theme, BlockOf(0), BlockOf(1), BlockOf(2))), new(0, 10)),
            Cheer(0, new(-255, -130)),
            Cheer(1, new(255, -130)),
        ];

    WinPicturePart Cheer(int index, Vector2 at) =>
        new(ResultArt.Fan((Critter)((_number + CastStep * index) % Enum.GetValues<Critter>().Length)), at, Hops: true);

    /// <summary>Returns a block of another kind than the first, if there is one.</summary>
    Sprite BlockAt(int index)
    {
        var (color, shape) = BlockOf(1 + index % Math.Max(1, _blocks.Count - 1));
        return new(theme => BlockArt.Block(theme, color, shape));
    }

    (BlockColorPalette Color, BlockShape Shape) BlockOf(int index) => _blocks[index % _blocks.Count];
}
