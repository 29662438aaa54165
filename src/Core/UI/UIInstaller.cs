using Engine.Graphics;

namespace Core.UI;

public static class UIInstaller
{
    public static void Install(DependencyContainer project, AlertPicture alertPicture)
    {
        foreach (var id in (string[])[Camera.UI, Camera.Gameplay])
            project.Bind(project.Get<Canvas>().Camera, typeof(Camera)).Id(id).AsIs();
        project.Bind(alertPicture);
        project.Bind<UITemplates>();
        project.Bind<UIManager>();
        project.Bind<UIVeilManager>();
        project.Bind<HUDManager>();
        project.Bind<NoticeController>();
        project.Bind<WindowManager>().Eager();
        project.Bind<UITutorialLocker>();
        project.Bind<WidgetManager>();
        project.Bind<TooltipController>().Eager();
        project.Bind<AnchorManager>().Eager();
        project.Bind<SafeAreaContext>().Eager();
    }
}
