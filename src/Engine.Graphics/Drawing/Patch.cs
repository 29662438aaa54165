using System.Numerics;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>Where in the atlas a baked picture is.</summary>
/// <param name="Source">In texels, with the bleed.</param>
/// <param name="Size">Of the thing itself, in design units.</param>
/// <param name="Scale">Texels per design unit.</param>
readonly record struct Patch(AtlasPage Page, SKRect Source, Vector2 Size, float Bleed, float Inset, float Scale);
