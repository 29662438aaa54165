namespace Game.Tricks;

/// <summary>What a trick does. A new kind of trick is a handler and a <see cref="TrickConfigData{THandler}"/>.</summary>
public interface ITrickHandler
{
    /// <summary>Runs the trick. Returns whether it was used, which costs one item.</summary>
    Task<bool> Activate();

    /// <summary>Asks a running activation to end.</summary>
    void Deactivate();
}

public abstract class TrickConfigData
{
    public required ItemReference Item { get; init; }
    public required ConsumablePack Price { get; init; }
    public string FeatureID => Item.ToString();
    public abstract Type HandlerType { get; }
    public abstract string AnalyticSourceName { get; }
    public string AdPlacementId => $"rewarded_{AnalyticSourceName}";
}

public abstract class TrickConfigData<THandler> : TrickConfigData
    where THandler : ITrickHandler
{
    public sealed override Type HandlerType => typeof(THandler);
}

/// <param name="Name">The name in the source with which the shop is opened.</param>
public sealed record TrickConfig(string Name, TrickConfigData Data);

/// <summary>The tricks of a scene, in the order of their buttons.</summary>
public sealed record TricksConfig(params IReadOnlyList<TrickConfig> Tricks);

public sealed class TrickEvent(string type, ITrickHandler handler) : Event(type)
{
    public const string ACTIVATED = "TrickEvent.ACTIVATED";
    public const string DEACTIVATED = "TrickEvent.DEACTIVATED";
    public const string USED = "TrickEvent.USED";

    public ITrickHandler Handler => handler;
}
