namespace Game.Home;

public enum MetaStateAnimationMode
{
    Parallel = 0,

    /// <summary>One at a time, after all parallel animations.</summary>
    Sequential = 1,
}

/// <summary>Plays what widgets have to show when the player arrives home, in turn with the queued windows.</summary>
public interface IMetaStateAnimationManager
{
    /// <param name="priority">Lower priorities are asked first. Registering again replaces it.</param>
    void Register(IMetaStateAnimationProvider provider, int priority);
    void Unregister(IMetaStateAnimationProvider provider);
}

public interface IMetaStateAnimationProvider
{
    void OnCollectAnimations(IMetaStateAnimationCollector collector);
}

public interface IMetaStateAnimationCollector
{
    void Add(Func<CancellationToken, Task> animation, MetaStateAnimationMode mode);
    IEnumerable<Func<CancellationToken, Task>> GetAnimations(MetaStateAnimationMode mode);
}
