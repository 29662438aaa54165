using Game.Events.PictureGallery;

namespace Game.Testing;

/// <summary>Keeps the gallery from redirecting the play button, and its tutorial from covering the home screen.</summary>
public sealed class QuietGallery(DependencyContainer project)
{
    /// <summary>Lets the gallery step in, as it does for a player.</summary>
    public static void Lift(DependencyContainer project) => project.Bind(new Lifted());

    [EventHandler(GameStateEvent.CHANGED, priority: int.MinValue)]
    void OnStateChanged()
    {
        if (project.Has<Lifted>())
            return;
        foreach (var gallery in project.Get<PictureGalleryManager>().Models)
        {
            project.Get<IGameplayEntryCoordinator>().Unregister(gallery.Redirect);
            gallery.Record.MainWindowShow = true;
        }
    }

    sealed class Lifted;
}
