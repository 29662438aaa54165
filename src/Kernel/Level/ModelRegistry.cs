using Kernel.Animations;

namespace Kernel.Level;

/// <summary>Models by id and by class, both in the order in which they came.</summary>
sealed class ModelRegistry<TModel> where TModel : class, IGraphModel
{
    readonly Dictionary<int, TModel> _byId = [];
    readonly Dictionary<Type, List<TModel>> _byClass = [];

    public IEnumerable<TModel> All => _byId.Values;

    public void Add(TModel model)
    {
        if (_byId.TryGetValue(model.ID, out var other))
            throw new InvalidOperationException($"[LevelModel] {model.GetType().Name} and {other.GetType().Name} share the id {model.ID}");
        _byId.Add(model.ID, model);
        if (!_byClass.TryGetValue(model.GetType(), out var sameClass)) _byClass[model.GetType()] = sameClass = [];
        sameClass.Add(model);
    }

    public bool Remove(TModel model)
    {
        if (!_byId.Remove(model.ID)) return false;
        _byClass[model.GetType()].Remove(model);
        return true;
    }

    public T? Find<T>(int id) where T : class => _byId.GetValueOrDefault(id) as T;

    /// <summary>Exactly this class: what derives from it doesn't count.</summary>
    public bool Contains<T>() => _byClass.TryGetValue(typeof(T), out var sameClass) && sameClass.Count > 0;

    /// <summary>All that can be a <typeparamref name="T"/>, class by class. A live view: copy it before anything comes or goes.</summary>
    public IEnumerable<T> Of<T>() where T : class
    {
        foreach (var (type, sameClass) in _byClass)
            if (type.IsAssignableTo(typeof(T)))
                foreach (var model in sameClass) yield return (T)(object)model;
    }

    public void Clear()
    {
        _byId.Clear();
        _byClass.Clear();
    }
}
