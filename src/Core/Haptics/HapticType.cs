namespace Core.Haptics;

/// <summary>The kinds of haptic feedback. The device decides how each one feels.</summary>
public enum HapticType
{
    None = -1,
    Selection = 0,
    Success = 1,
    Warning = 2,
    Failure = 3,
    LightImpact = 4,
    MediumImpact = 5,
    HeavyImpact = 6,
    RigidImpact = 7,
    SoftImpact = 8,
    ExplosionImpact = 9,
    GunShotImpact = 10,
    HeartBeatImpact = 11,
    WrongImpact = 12,
    Click = 13,
    DoubleClick = 14,
    WrongSelection = 15,
    FigureDrop = 16,
    BoxComplete = 17,
}
