namespace Core.Localization;

public static class LocalizationInstaller
{
    public static void Install(DependencyContainer project)
    {
        var assets = project.Get<AssetRegistry>();
        var files = new TextFiles(project.Get<Content>().PathOf("texts"));
        foreach (var name in Enum.GetValues<Locale>().Select(Language.Code).Append(TextFiles.Shared))
            assets.Add(new($"texts/{name}", name, typeof(string), () => files.Read(name), IsTemplate: true));
        if (!project.Has<LocalizationCatalog>())
            project.Bind(LocalizationCatalog.Own);
        project.Bind(new FontManager(project.Get<Content>().LoadConfig<FontSettings>()));
        project.BindSetup<LocalizationManager>();
        project.Bind<CanvasTexts>().Eager();
    }
}
