namespace Core.Localization;

public static class LocalizationInstaller
{
    public static void Install(Container project)
    {
        var assets = project.Get<AssetRegistry>();
        foreach (var file in Directory.EnumerateFiles(project.Get<Content>().PathOf("texts"), "*.txt"))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            assets.Add(new($"texts/{name}", name, typeof(string), () => File.ReadAllText(file), IsTemplate: true));
        }
        if (!project.Has<LocalizationCatalog>())
            project.Bind(LocalizationCatalog.Own);
        project.BindSetup<LocalizationManager>();
        project.Bind<CanvasTexts>().Eager();
    }
}
