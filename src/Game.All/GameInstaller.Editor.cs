using Editor;

namespace Game.All;

/// <summary>Left out of what is published for players.</summary>
static partial class GameInstaller
{
    static partial void InstallEditor(DependencyContainer project) => EditorProjectInstaller.Install(project);
}
