using Game.Skins;
using Kernel.Level;

namespace Levels;

/// <summary>Finds the colors behind the levels of the curve in the light theme.</summary>
static class Grounds
{
    /// <returns>By the number of the level.</returns>
    public static IReadOnlyDictionary<int, MaterialGradientColorKey> Find()
    {
        var content = Content.Find();
        var skins = content.LoadConfig<SkinColorSettings>();
        var hard = content.LoadConfig<ViewConfig>().HardLevelSkin;
        return Building
            .Follow()
            .ToDictionary(
                step => step.Level.Number,
                step =>
                    ColorsOf((step.Level.IsHard ? hard : null) ?? skins.GetSkin((int)step.Stage.Skin, isDark: false)!)
            );
    }

    static MaterialGradientColorKey ColorsOf(SkinDataSetting skin) =>
        skin.TryGetCustomProp<MaterialGradientColorKey>(nameof(MaterialGradientColorKey), out var colors)
            ? colors
            : throw new InvalidDataException("A skin has no colors for levels");
}
