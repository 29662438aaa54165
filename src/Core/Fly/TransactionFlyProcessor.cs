using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Core.Animators;
using Engine.Graphics;

namespace Core.Fly;

/// <summary>
/// Turns the packs of each applied transaction into projectiles, and adds one completion per projectile to the
/// transaction's context, for counters to wait on.
/// </summary>
public abstract class TransactionFlyProcessor : IGameStateContainer
{
    [Inject]
    protected readonly IFlySystem FlySystem = null!;

    [Inject]
    protected readonly IAudioManager AudioManager = null!;

    [Inject]
    readonly Canvas _canvas = null!;

    [Inject]
    readonly DependencyContainer _services = null!;

    readonly Asset.Pool _pool = new();
    CancellationTokenSource _state = new();

    protected Camera CameraUI => _canvas.Camera;

    /// <summary>The camera of the level on screen, or the interface's outside a level.</summary>
    protected Camera CameraGameplay => _canvas.Object.Find<LevelView>()?.Camera ?? CameraUI;

    /// <summary>Ends all flights when the game state exits. Their completions are resolved.</summary>
    public void Clear()
    {
        using var ended = _state;
        _state = new();
        ended.Cancel();
    }

    /// <param name="limit">The number of copies.</param>
    protected abstract bool TryGetProjectile(
        IPack pack,
        TransactionContext context,
        int amount,
        [NotNullWhen(true)] out TemplateReference? projectile,
        out int limit,
        out FlyAnimation? animation
    );

    protected abstract bool TryGetSound(IPack pack, out AudioReference? sound);

    protected abstract bool TryGetTarget(
        IPack pack,
        TransactionContext context,
        [NotNullWhen(true)] out IAnimationTarget? target
    );

    protected abstract bool TryGetSource(
        IPack pack,
        TransactionContext context,
        [NotNullWhen(true)] out IAnimationTarget? source
    );

    /// <summary>Returns the parent of the projectiles, or <c>null</c> if nothing can fly.</summary>
    protected abstract SceneObject? GetContainer(IPack pack, TransactionContext context);

    protected virtual int GetAmount(IPack? pack) => pack is CountPack count ? Math.Max(1, count.Amount) : 1;

    protected virtual async Task<SceneObject> GetProjectileInstance(
        IPack pack,
        TemplateReference projectile,
        SceneObject container,
        CancellationToken ct
    )
    {
        var instance = _pool.Spawn(projectile, container)!;
        _services.InjectTree(instance);
        if (instance.Get<ProjectileItemView>() is { } view)
            await view.Initialize(pack, ct);
        return instance;
    }

    /// <summary>Returns a target at a point of the interface, which moves with the size of the window.</summary>
    protected IAnimationTarget UITarget(Vector3 point)
    {
        var share = point.AsVector2() / _canvas.ViewSize;
        return new AnimationTargetFunc(() => new(share * _canvas.ViewSize, 0));
    }

    protected Vector3 WorldToUIPos(Vector3 point) => Convert(point, CameraGameplay, CameraUI);

    protected Vector3 UIToWorld(Vector3 point) => Convert(point, CameraUI, CameraGameplay);

    protected IAnimationTarget WorldToUITarget(Vector3 point) => Converted(() => point, CameraGameplay, CameraUI);

    protected IAnimationTarget WorldToUITarget(SceneObject transform) =>
        Converted(transform.WorldPosition, CameraGameplay, CameraUI);

    protected IAnimationTarget UIToWorldTarget(Vector3 point) => Converted(() => point, CameraUI, CameraGameplay);

    protected IAnimationTarget UIToWorldTarget(SceneObject transform) =>
        Converted(transform.WorldPosition, CameraUI, CameraGameplay);

    static Vector3 Convert(Vector3 point, Camera from, Camera to) =>
        to.ScreenToWorldPoint(from.WorldToScreenPoint(point));

    static AnimationTargetFunc Converted(Func<Vector3> point, Camera from, Camera to) =>
        new(() => Convert(point(), from, to));

    [EventHandler(TransactionEvent.COMPLETE)]
    void OnTransaction(Transaction transaction)
    {
        foreach (var pack in transaction.Packs)
            ProcessPack(pack, transaction.Context);
    }

    void ProcessPack(IPack pack, TransactionContext context)
    {
        if (
            !TryGetProjectile(pack, context, GetAmount(pack), out var projectile, out var limit, out var animation)
            || !TryGetSource(pack, context, out var source)
            || !TryGetTarget(pack, context, out var target)
            || GetContainer(pack, context) is not { } container
        )
            return;
        if (TryGetSound(pack, out var sound))
            AudioManager.PlaySound(sound);
        var flight = new Flight(pack, projectile, container, source, target, animation?.Name ?? FlyAnimations.Reward);
        for (var i = 0; i < limit; i++)
        {
            var landed = new Completion();
            Play(flight, i, context.AnimationSource, landed, _state.Token).Forget();
            context.AddAnimationSource(pack.Reference, landed);
        }
    }

    async Task Play(Flight flight, int index, Completion? gate, Completion landed, CancellationToken ct)
    {
        SceneObject? instance = null;
        try
        {
            if (gate != null)
                await gate.AsTask().WaitAsync(ct);
            instance = await GetProjectileInstance(flight.Pack, flight.Projectile, flight.Container, ct);
            await FlySystem.Play(instance, flight.Source, flight.Target, flight.Animation, index, ct);
        }
        catch (Exception ex)
        {
            var isAbandoned =
                ct.IsCancellationRequested || flight.Container.IsDestroyed || gate is { Succeeded: false };
            if (!isAbandoned)
                JsonFailure.LogRefusal($"[TransactionFly] {flight.Pack}", ex);
        }
        finally
        {
            if (instance is { IsDestroyed: false })
                Asset.Pool.Despawn(instance);
            // Counters wait for every completion, so it is resolved however the flight ended.
            landed.TrySet();
        }
    }

    sealed record Flight(
        IPack Pack,
        TemplateReference Projectile,
        SceneObject Container,
        IAnimationTarget Source,
        IAnimationTarget Target,
        string Animation
    );
}
