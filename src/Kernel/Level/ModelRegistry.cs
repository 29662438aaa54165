using Kernel.Animations;

namespace Kernel.Level;

/// <summary>Stores models by id and by type, in insertion order.</summary>
sealed class ModelRegistry<TModel>
    where TModel : class, IGraphModel
{
    readonly Dictionary<int, TModel> _byId = [];
    readonly Dictionary<Type, List<TModel>> _byClass = [];
    readonly Dictionary<Type, Array> _snapshots = [];

    public IEnumerable<TModel> All => _byId.Values;

    public void Add(TModel model)
    {
        if (_byId.TryGetValue(model.ID, out var other))
            throw new InvalidOperationException(
                $"[LevelModel] {model.GetType().Name} and {other.GetType().Name} share the id {model.ID}"
            );
        _byId.Add(model.ID, model);
        _snapshots.Clear();
        if (!_byClass.TryGetValue(model.GetType(), out var sameClass))
            _byClass[model.GetType()] = sameClass = [];
        sameClass.Add(model);
    }

    public bool Remove(TModel model)
    {
        if (!_byId.Remove(model.ID))
            return false;
        _snapshots.Clear();
        _byClass[model.GetType()].Remove(model);
        return true;
    }

    public T? Find<T>(int id)
        where T : class => _byId.GetValueOrDefault(id) as T;

    /// <summary>Returns whether there is a model of exactly this type.</summary>
    public bool Contains<T>() => _byClass.TryGetValue(typeof(T), out var sameClass) && sameClass.Count > 0;

    /// <summary>
    /// Returns a snapshot of the models assignable to <typeparamref name="T"/>, grouped by type. The array is shared
    /// until the registry changes.
    /// </summary>
    public T[] Of<T>()
        where T : class
    {
        if (_snapshots.TryGetValue(typeof(T), out var known))
            return (T[])known;
        T[] snapshot =
        [
            .. _byClass
                .Where(static same => same.Key.IsAssignableTo(typeof(T)))
                .SelectMany(static same => same.Value)
                .Cast<T>(),
        ];
        _snapshots[typeof(T)] = snapshot;
        return snapshot;
    }
}
