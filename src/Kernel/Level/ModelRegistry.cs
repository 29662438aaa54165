using Kernel.Animations;

namespace Kernel.Level;

/// <summary>Models by id and by class, both in the order in which they came.</summary>
sealed class ModelRegistry<TModel>
    where TModel : class, IGraphModel
{
    readonly Dictionary<int, TModel> _byId = [];
    readonly Dictionary<Type, List<TModel>> _byClass = [];
    readonly Dictionary<Type, Array> _answers = [];

    public IEnumerable<TModel> All => _byId.Values;

    public void Add(TModel model)
    {
        if (_byId.TryGetValue(model.ID, out var other))
            throw new InvalidOperationException(
                $"[LevelModel] {model.GetType().Name} and {other.GetType().Name} share the id {model.ID}"
            );
        _byId.Add(model.ID, model);
        _answers.Clear();
        if (!_byClass.TryGetValue(model.GetType(), out var sameClass))
            _byClass[model.GetType()] = sameClass = [];
        sameClass.Add(model);
    }

    public bool Remove(TModel model)
    {
        if (!_byId.Remove(model.ID))
            return false;
        _answers.Clear();
        _byClass[model.GetType()].Remove(model);
        return true;
    }

    public T? Find<T>(int id)
        where T : class => _byId.GetValueOrDefault(id) as T;

    /// <summary>Exactly this class: what derives from it doesn't count.</summary>
    public bool Contains<T>() => _byClass.TryGetValue(typeof(T), out var sameClass) && sameClass.Count > 0;

    /// <summary>
    /// All that can be a <typeparamref name="T"/> now, class by class. What comes or goes later doesn't change the answer; until then it is
    /// the same for everybody.
    /// </summary>
    public T[] Of<T>()
        where T : class
    {
        if (_answers.TryGetValue(typeof(T), out var known))
            return (T[])known;
        T[] answer =
        [
            .. _byClass
                .Where(static same => same.Key.IsAssignableTo(typeof(T)))
                .SelectMany(static same => same.Value)
                .Cast<T>(),
        ];
        _answers[typeof(T)] = answer;
        return answer;
    }

    public void Clear()
    {
        _byId.Clear();
        _byClass.Clear();
        _answers.Clear();
    }
}
