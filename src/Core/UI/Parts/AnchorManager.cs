using System.Diagnostics.CodeAnalysis;

namespace Core.UI;

/// <summary>Named positions on the screen, such as targets for flying rewards. Several may share a name.</summary>
public sealed class AnchorManager
{
    /// <summary>The anchor returned for unknown names.</summary>
    public const string DEFAULT = "default";

    readonly List<(string ID, SceneObject Place)> _anchors = [];

    /// <returns>The registered name, with a number appended if the id is taken.</returns>
    public string Register(string id, SceneObject place)
    {
        var free = id;
        for (var number = 2; _anchors.Exists(anchor => anchor.ID == free); number++)
            free = $"{id}_{number}";
        _anchors.Add((free, place));
        return free;
    }

    public void Unregister(SceneObject place) => _anchors.RemoveAll(anchor => anchor.Place == place);

    /// <summary>Returns the newest anchor whose name starts with the id, or else the default anchor.</summary>
    public SceneObject? GetAnchor(string? id)
    {
        var at = string.IsNullOrEmpty(id)
            ? -1
            : _anchors.FindLastIndex(anchor => anchor.ID.StartsWith(id, StringComparison.Ordinal));
        return at >= 0 ? _anchors[at].Place : _anchors.Find(anchor => anchor.ID == DEFAULT).Place;
    }

    /// <inheritdoc cref="GetAnchor"/>
    public bool TryGetAnchor(string? id, [NotNullWhen(true)] out SceneObject? place) => (place = GetAnchor(id)) != null;
}

/// <summary>Registers its object as a named anchor while it is active.</summary>
public sealed class Anchor(string id) : Component
{
    [Inject]
    readonly AnchorManager? _manager = null;

    public string ID
    {
        get;
        set
        {
            Disabled();
            field = value;
            Join();
        }
    } = id;

    protected override void Enabled() => Join();

    protected override void Disabled() => _manager?.Unregister(Object);

    [Inject]
    void Join()
    {
        _manager?.Unregister(Object);
        if (IsActive && ID != "")
            _manager?.Register(ID, Object);
    }
}
