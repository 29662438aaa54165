using SkiaSharp;

namespace Engine.Graphics;

/// <summary>The location of a baked picture in an atlas.</summary>
/// <param name="Source">In texels.</param>
/// <param name="Box">The source rectangle in recipe space, including any shadow.</param>
/// <param name="Scale">Texels per design unit.</param>
/// <param name="Solid">The part of the source that is opaque.</param>
readonly record struct Patch(
    AtlasPage Page,
    SKRect Source,
    SKRect Box,
    float Bleed,
    float Inset,
    float Scale,
    SKRect Solid
)
{
    public bool IsBaked => Page != null;
}
