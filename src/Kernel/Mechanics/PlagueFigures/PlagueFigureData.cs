using Kernel.Level;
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
}
