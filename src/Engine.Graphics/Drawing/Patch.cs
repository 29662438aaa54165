using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Where in the atlas a baked picture is.</summary>
/// <param name="Source">In texels.</param>
/// <param name="Box">Where that lies in the recipe's space: further out than the thing itself where it has a shadow.</param>
/// <param name="Scale">Texels per design unit.</param>
/// <param name="Solid">Nothing shines through this part of the source.</param>
readonly record struct Patch(
    AtlasPage Page,
    SKRect Source,
    SKRect Box,
    float Bleed,
    float Inset,
    float Scale,
    SKRect Solid
);
