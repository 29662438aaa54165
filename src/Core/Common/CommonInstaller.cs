namespace Core.Common;

/// <summary>Installs the basic services. Must run first, before any sub-container is created.</summary>
public static class CommonInstaller
{
    public static void Install(DependencyContainer root)
    {
        root.Bind(new EventDispatcher(root));
        if (!root.Has<Random>())
            root.Bind(new Random());

        root.Bind(new Transport(root));

        Expose<Transport>(root);
        Expose<Random>(root);
        Expose<IPlatform>(root);
        Expose<ISettings>(root);
        Expose<AssetRegistry>(root);
        Expose<Loop>(root);
        if (root.TryGet<Loop>() is { } loop)
        {
            Running<GameClock>.Use(new GameClock(loop), root);
            Running<EventSystemContainer>.Use(new EventSystemContainer(loop.Input), root);
        }
        if (root.TryGet<IPlatform>() is { } platform)
            Running<SaveFolder>.Use(new SaveFolder(platform), root);
        InjectionContext.Setup(root);

        if (Constants.Admin)
            HandlerCheck.Run();
    }

    static void Expose<T>(DependencyContainer root)
        where T : class
    {
        if (root.TryGet<T>() is { } service)
            Running<T>.Use(service, root);
    }
}
