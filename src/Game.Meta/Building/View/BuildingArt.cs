using System.Numerics;
using Engine.Graphics;
using Game.Art;
using SkiaSharp;
using static Core.Art.Toy;

namespace Game.Meta.Building;

/// <summary>What a cell shows. A shadow has no color.</summary>
readonly record struct BlockLook(MetaBuildingFormType Form, MetaBuildingFormColor? Color);

/// <summary>The colors of the conveyor in one theme.</summary>
sealed record MetaConveyorColorPaletteConfig(SKColor Main, Tone Border, Tone Loader, Color Arrow, Color Placement)
{
    static readonly MetaConveyorColorPaletteConfig Light = Create(Theme.Light),
        Dark = Create(Theme.Dark);

    public static MetaConveyorColorPaletteConfig Of(Theme theme) => theme.IsDark ? Dark : Light;

    static MetaConveyorColorPaletteConfig Create(Theme theme) =>
        new(theme.Track, theme.Belt, Brass, theme.TrackMark.Light(0.12f).ToColor(), theme.TrackMark.ToColor());
}

/// <summary>The pictures of the building's blocks, its island and its conveyor.</summary>
static class BuildingArt
{
    /// <summary>Maps the ground, in cells, to the screen.</summary>
    public static readonly Matrix3x2 Ground = new(
        StageArt.HalfWidth,
        StageArt.HalfDepth,
        -StageArt.HalfWidth,
        StageArt.HalfDepth,
        0,
        0
    );

    const float IslandHalf = 7.45f,
        LawnHalf = 5.35f;

    /// <summary>In the order of <see cref="MetaBuildingFormColor"/>.</summary>
    static readonly Tone[] Tones =
    [
        Tone.Of(0x3F66EE),
        Tone.Of(0x5CCBFA),
        Tone.Of(0x86D63E),
        Tone.Of(0x22A45A),
        Tone.Of(0xB04BDD),
        Tone.Of(0xF5822A),
        Tone.Of(0xFF93C4),
        Tone.Of(0xE8354A),
        Milk with
        {
            Tint = Rgb(0xECEAFC),
            Outline = Rgb(0x9C96D6),
        },
        Tone.Of(0xFFCB2E),
        Tone.Of(0x5B5C80),
    ];

    static readonly Tone ShadowTone = Milk with { Shadow = Rgb(0xDDE3FF) };

    /// <summary>A flat spot of 32 by 32 units, to be tinted and laid on the ground.</summary>
    public static Recipe Slot =>
        Figure("building.slot", 32, 32, canvas => canvas.Flat(Box(0, 0, 32, 32, 10), SKColors.White), 2);

    /// <inheritdoc cref="Slot"/>
    public static Recipe Arrow =>
        Figure("building.arrow", 32, 32, canvas => canvas.Pen(Svg("M-12 -6 L0 7 L12 -6"), SKColors.White, 7), 2);

    public static Tone ToneOf(MetaBuildingFormColor color) => Tones[(int)color];

    /// <summary>Returns whether the look can be drawn, and logs why not.</summary>
    public static bool Check(BlockLook look)
    {
        if (!Enum.IsDefined(look.Form))
            Log.Error($"Mesh for form type {look.Form} not found.");
        else if (look.Color is { } color && !Enum.IsDefined(color))
            Log.Error($"Material for color {color} not found.");
        else
            return true;
        return false;
    }

    /// <summary>A block of 64 by 32 units, centered on the floor of its cell.</summary>
    public static Recipe Block(BlockLook look) =>
        Check(look)
            ? StageArt.Block(
                look.Color is { } color ? ToneOf(color) : ShadowTone,
                (StageShape)look.Form,
                look.Color == null
            )
            : Figure("building.unknown", 64, 32, _ => { });

    public static Recipe Island(Theme theme) =>
        Figure(
            $"{theme.Name}.building.island",
            1000,
            520,
            canvas =>
            {
                var slab = theme.IsDark ? theme.Panel : Milk;
                using var ground = Lay(Box(0, 0, 2 * IslandHalf, 2 * IslandHalf, 2));
                canvas.Soft(ground, Mould.Dusk.Alpha(theme.IsDark ? 0.6f : 0.3f), 20, 58);
                for (var y = 34f; y > 0; y -= 2)
                    canvas.Moved(0, y, () => canvas.Fill(ground, slab.Shadow.Mix(slab.Outline, y / 70)));
                canvas.Fill(ground, slab.Specular, slab.Tint);
                Mould.Edge(canvas, ground, slab, 3);

                var lawn = Tone.Of(theme.IsDark ? 0x3E7F86u : 0xA9E4B4u);
                using var top = Lay(Box(0, 0, 2 * LawnHalf, 2 * LawnHalf, 0.7f));
                canvas.Moved(0, 4, () => canvas.Fill(top, lawn.Shadow));
                canvas.Fill(top, lawn.Tint.Light(0.03f), lawn.Tint);
                canvas.Inside(top, () =>
                {
                    for (var x = -6; x < 6; x += 2)
                        canvas.Flat(Lay(Box(x + 0.5f, 0, 1, 12, 0)), lawn.Specular.Alpha(0.22f));
                });
            },
            bleed: 90
        );

    /// <param name="path">The center line in world units.</param>
    public static Recipe Belt(Theme theme, IReadOnlyList<Vector3> path) =>
        Figure($"{theme.Name}.building.belt.{path.Count}.{path[0]}", 1000, 520, canvas =>
        {
            var palette = MetaConveyorColorPaletteConfig.Of(theme);
            // Stroked at 32 times the size, because Skia rounds curves too coarsely in cells.
            using var line = Shapes.Polyline([
                .. path.Select(point => point / CellGrid.CellSize * 32).Select(p => new SKPoint(p.X, p.Z)),
            ]);
            using var border = Lay(Shapes.Stroke(line, 54), 32);
            canvas.Moved(0, 5, () => canvas.Fill(border, palette.Border.Outline));
            canvas.Fill(border, palette.Border.Specular, palette.Border.Tint);
            canvas.Flat(Lay(Shapes.Stroke(line, 42), 32), palette.Main);
        });

    /// <summary>The ring that holds the loader's stack, centered on the stack's foot.</summary>
    public static Recipe Loader(Theme theme) => Figure($"{theme.Name}.building.loader", 64, 32, canvas =>
        {
            var tone = MetaConveyorColorPaletteConfig.Of(theme).Loader;
            foreach (var (x, y) in new[] { (24, -14), (-24, 14) })
                canvas.Plump(Box(x, y + 17, 9, 36, 4), tone, 0, 1.5f);
            canvas.Plump(
                Shapes.Cut(Lay(Box(0, 0, 1.7f, 1.7f, 0.35f)), Lay(Box(0, 0, 1.1f, 1.1f, 0.15f))),
                tone,
                4,
                1.5f
            );
        });

    /// <summary>A small picture of a whole stage, whose grid is read when it is first drawn.</summary>
    public static Recipe Souvenir(string name, Func<GridData> load) =>
        Figure(
            $"building.souvenir.{name}",
            200,
            200,
            canvas =>
            {
                var blocks = new Dictionary<Vector3Int, BlockLook>();
                foreach (var element in load().Elements)
                    blocks.TryAdd(element.Position, new(element.MetaBuildingFormType, element.MetaBuildingFormColor));
                var cells = CellGrid.Fit(blocks.Keys) with { Zoom = 1 };
                var bounds = blocks.Keys.Select(cell => StagePainter.BoundsOf(cells, cell)).Aggregate(SKRect.Union);
                canvas.Save();
                canvas.Scale(204 / Math.Max(bounds.Width, bounds.Height));
                canvas.Translate(-bounds.MidX, -bounds.MidY);
                using var painter = new StagePainter();
                painter.Paint(canvas, cells, blocks);
                canvas.Restore();
            },
            bleed: 6
        );

    static SKPath Lay(SKPath path, float unitsPerCell = 1)
    {
        var m = Matrix3x2.CreateScale(1 / unitsPerCell) * Ground;
        path.Transform(new SKMatrix(m.M11, m.M21, 0, m.M12, m.M22, 0, 0, 0, 1));
        return path;
    }
}
