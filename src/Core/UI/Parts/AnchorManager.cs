using System.Diagnostics.CodeAnalysis;

namespace Core.UI;

/// <summary>Named places on the screen: where rewards fly to, where a hint points. Several may share a name.</summary>
public sealed class AnchorManager
{
    /// <summary>Answers for names that nobody has.</summary>
    public const string DEFAULT = "default";

    readonly List<(string ID, SceneObject Place)> _anchors = [];

    /// <returns>The name under which it stands: numbered when another one has it.</returns>
    public string Register(string id, SceneObject place)
    {
        var free = id;
        for (var number = 2; _anchors.Exists(anchor => anchor.ID == free); number++)
            free = $"{id}_{number}";
        _anchors.Add((free, place));
        return free;
    }

    public void Unregister(SceneObject place) => _anchors.RemoveAll(anchor => anchor.Place == place);

    /// <summary>The newest whose name begins like this, else the default one, if there is any.</summary>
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

/// <summary>Gives the place of its object a name, while it is seen.</summary>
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
