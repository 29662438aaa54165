using System.Diagnostics.CodeAnalysis;

namespace Core.UI;

/// <summary>
/// Named positions on the screen, such as targets for flying rewards. All are dropped when the game state exits.
/// Without a running game there are no anchors.
/// </summary>
public sealed class AnchorManager : IGameStateContainer
{
    /// <summary>The anchor returned for unknown names.</summary>
    public const string DEFAULT = "default";

    readonly List<(string ID, SceneObject Target)> _anchors = [];

    public AnchorManager(DependencyContainer project) => Running<AnchorManager>.Use(this, project);

    /// <summary>The number of registered anchors.</summary>
    public static int Count => Anchors.Count;

    static List<(string ID, SceneObject Target)> Anchors => Running<AnchorManager>.TryService?._anchors ?? [];

    /// <summary>Adds an anchor unless the id is empty or taken. <see cref="VerifyId"/> finds a free one.</summary>
    public static void Register(string? id, SceneObject target)
    {
        Anchors.RemoveAll(static anchor => anchor.Target.IsDestroyed);
        if (!string.IsNullOrEmpty(id) && Find(id) == null)
            Anchors.Add((id, target));
    }

    /// <param name="owner">If given, the anchor is removed only if it belongs to this object.</param>
    public static void Unregister(string? id, SceneObject? owner = null) =>
        Anchors.RemoveAll(anchor => anchor.ID == id && (owner == null || anchor.Target == owner));

    /// <summary>Returns the id if it is free, or else a numbered variant such as "gift_2".</summary>
    public static string? VerifyId(string? id)
    {
        if (string.IsNullOrEmpty(id))
            return null;
        if (Find(id) == null)
            return id;
        var number = 1 + Anchors.Count(anchor => anchor.ID.StartsWith(id, StringComparison.Ordinal));
        while (Find($"{id}_{number}") != null)
            number++;
        return $"{id}_{number}";
    }

    /// <summary>Returns the newest anchor whose name starts with the id, or else the default anchor.</summary>
    /// <param name="index">Selects the n-th anchor registered under the id, or the oldest if there is none.</param>
    public static SceneObject? GetAnchor(string? id, int? index = null)
    {
        if (string.IsNullOrEmpty(id))
            return Find(DEFAULT);
        SceneObject? first = null,
            last = null;
        foreach (var (name, target) in Anchors)
        {
            if (target.IsDestroyed || !name.StartsWith(id, StringComparison.Ordinal))
                continue;
            first ??= target;
            last = target;
        }
        return (index == null ? last : Find(index == 1 ? id : $"{id}_{index}") ?? first) ?? Find(DEFAULT);
    }

    /// <summary>Like <see cref="GetAnchor"/>; returns <c>false</c> if there is no default anchor either.</summary>
    public static bool TryGetAnchor(string? id, [NotNullWhen(true)] out SceneObject? target)
    {
        target = GetAnchor(id);
        return target != null;
    }

    /// <summary>Returns whether an anchor has exactly this id.</summary>
    public static bool Contains(string id) => Find(id) != null;

    public void Clear() => _anchors.Clear();

    static SceneObject? Find(string id)
    {
        foreach (var anchor in Anchors)
            if (anchor.ID == id && !anchor.Target.IsDestroyed)
                return anchor.Target;
        return null;
    }
}
