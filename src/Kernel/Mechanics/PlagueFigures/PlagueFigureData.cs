using Kernel.Blocks;
using Kernel.Level;
using Kernel.Mechanics.FigureGenerators;
using Kernel.Mechanics.Towers;
using Newtonsoft.Json;

namespace Kernel.Mechanics.PlagueFigures;

public enum PlagueFigureSkin
{
    Cube,
    Cylinder,
    Triangular,
    Bomb,
    Count,
}

/// <summary>A growth that covers a cell and spreads.</summary>
public sealed class PlagueFigureData : FeatureOwnerData
{
    [JsonProperty("Skin")]
    public PlagueFigureSkin Skin { get; set; }

    public override PlagueFigureModel ToModel() => new(ID, OwnerID, (int)Skin) { Data = this };

    public override void Check(LevelCheck check)
    {
        check.That(
            check.Refers<ObjectData>(OwnerID) is ColorSlotData or TowerSlotData or FigGeneratorSlotData,
            "is not on a cell"
        );
        check.IsUnique(OwnerID, "shares its cell with another figure");
    }
}
