using Engine.Graphics;
using SkiaSharp;

namespace Kernel.Art;

/// <summary>The colors of a level's conveyor, which replace those of the theme.</summary>
public readonly record struct ConveyorColors(Tone Border, SKColor Floor, SKColor Pad)
{
    /// <summary>Returns the theme to draw the conveyor in. Its name differs, because recipes are cached by it.</summary>
    public Theme Over(Theme theme) =>
        theme with
        {
            Name = $"{theme.Name}.{Border.Key}{Floor}{Pad}",
            Belt = Border,
            Track = Floor,
            TrackMark = Pad,
        };
}

/// <summary>The conveyor's colors in both themes, for sprites that are chosen once.</summary>
public readonly record struct ThemedConveyorColors(ConveyorColors Light, ConveyorColors Dark)
{
    /// <inheritdoc cref="ConveyorColors.Over"/>
    public Theme Over(Theme theme) => (theme.IsDark ? Dark : Light).Over(theme);
}
