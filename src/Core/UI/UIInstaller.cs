namespace Core.UI;

public static class UIInstaller
{
    public static void Install(Container project)
    {
        project.Bind<UITemplates>();
        project.Bind<UIManager>();
        project.Bind<UIVeilManager>();
        project.Bind<HUDManager>();
        project.Bind<NoticeController>();
        project.Bind<WindowManager>();
        project.Bind<UITutorialLocker>();
        project.Bind<WidgetManager>();
        project.Bind<TooltipController>().Eager();
        project.Bind<AnchorManager>();
        project.Bind<SafeAreaContext>();
    }
}
