namespace Editor;

/// <summary>Installs the level editor.</summary>
public static class EditorProjectInstaller
{
    public static void Install(Container project) { }
}
