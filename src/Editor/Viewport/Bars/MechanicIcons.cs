namespace Editor.Viewport;

/// <summary>The pictures of the mechanics in the palettes.</summary>
static class MechanicIcons
{
    static readonly Dictionary<LevelObjectType, Sprite> ByType = [];

    public static Sprite Of(LevelObjectType type) => ByType.GetValueOrDefault(type) ?? Icons.Cube;
}
