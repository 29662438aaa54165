using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Core.Assets;

public static class Asset
{
    /// <summary>A pool of scene objects created from templates.</summary>
    /// <param name="instantiate">Creates an object for a key. By default, keys are template references or GUIDs.</param>
    public sealed class Pool(Func<object, SceneObject?>? instantiate = null)
    {
        readonly Dictionary<object, InstancePool> _pools = [];
        bool _isDestroyed;

        /// <summary>
        /// Adds an idle or new object as the parent's last child. Returns <c>null</c> if the pool is destroyed.
        /// </summary>
        /// <param name="position">Relative to the parent, as is <paramref name="rotation"/>.</param>
        public SceneObject? Spawn(
            object? key,
            SceneObject parent,
            Vector3 position = default,
            Quaternion? rotation = null
        )
        {
            if (key == null || _isDestroyed)
                return null;
            var instances = For(key);
            var isUsedAgain = instances.TryPop(out var instance);
            instance ??= instances.Make();
            if (instance == null)
                return null;
            instance.MoveTo(parent);
            instance.Position = position;
            instance.Rotation = rotation ?? Quaternion.Identity;
            if (isUsedAgain)
                instance.IsActiveSelf = true;
            return instance;
        }

        /// <summary>Takes an idle object without activating or moving it.</summary>
        public bool TryGet(object key, [NotNullWhen(true)] out SceneObject? instance) => For(key).TryPop(out instance);

        /// <summary>Adds an object that was created elsewhere to the pool.</summary>
        public void Insert(object key, SceneObject instance, bool despawn)
        {
            For(key).Adopt(instance);
            if (despawn)
                Despawn(instance);
        }

        /// <summary>Returns an object to its pool, or destroys it if it has none.</summary>
        public static void Despawn(SceneObject? instance)
        {
            if (instance is null or { IsDestroyed: true })
                Log.Warning("[Assets] Unable to despawn object: null");
            else if (instance.Get<InstancePoolLink>() is { } link)
                link.Pool.Push(instance);
            else
                instance.Destroy();
        }

        /// <summary>Destroys the idle objects.</summary>
        public void Clear(object key) => For(key).Clear();

        /// <inheritdoc cref="Clear(object)"/>
        public void Clear()
        {
            foreach (var instances in _pools.Values)
                instances.Clear();
        }

        /// <summary>Destroys the pool and all its objects, except those that survive scene changes.</summary>
        public void Destroy()
        {
            _isDestroyed = true;
            foreach (var instances in _pools.Values)
                instances.Destroy();
            _pools.Clear();
        }

        InstancePool For(object key)
        {
            if (key is AssetReference reference)
                key = reference.AssetGUID ?? "";
            return _pools.TryGetValue(key, out var known) ? known : _pools[key] = new(key, instantiate ?? FromRegistry);
        }

        static SceneObject FromRegistry(object key) =>
            Running<AssetRegistry>.Service.Load<Component>((string)key).Object;
    }

    sealed class InstancePool(object key, Func<object, SceneObject?> instantiate)
    {
        readonly Stack<SceneObject> _idle = new();
        readonly HashSet<SceneObject> _all = [];
        int _nextID = 1;
        bool _isDestroyed;

        public bool TryPop([NotNullWhen(true)] out SceneObject? instance)
        {
            while (_idle.TryPop(out instance))
                if (!instance.IsDestroyed)
                    return true;
            return false;
        }

        public SceneObject? Make()
        {
            var instance = instantiate(key);
            if (instance == null)
                return null;
            instance.Name = $"{instance.Name} ({_nextID++})";
            Adopt(instance);
            return instance;
        }

        public void Adopt(SceneObject instance)
        {
            (instance.Get<InstancePoolLink>() ?? instance.Add<InstancePoolLink>()).Pool = this;
            _all.Add(instance);
        }

        public void Push(SceneObject instance)
        {
            instance.IsActiveSelf = false;
            if (_isDestroyed)
                instance.Destroy();
            else if (!_idle.Contains(instance))
                _idle.Push(instance);
        }

        public void Forget(SceneObject instance) => _all.Remove(instance);

        public void Clear()
        {
            while (_idle.TryPop(out var instance))
                instance.Destroy();
        }

        public void Destroy()
        {
            _isDestroyed = true;
            Clear();
            foreach (var instance in _all.ToArray())
                if (!instance.SurvivesSceneChange)
                    instance.Destroy();
        }
    }

    /// <summary>Links an object to its pool.</summary>
    sealed class InstancePoolLink : Component
    {
        public InstancePool Pool { get; set; } = null!;

        protected override void Destroyed() => Pool.Forget(Object);
    }
}
