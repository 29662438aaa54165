using Engine.Graphics;

namespace Core.UI;

/// <summary>Keeps only the veil of the topmost window visible.</summary>
public sealed class UIVeilManager : IGameStateContainer
{
    readonly List<UIVeil> _veils = [];

    public int Count => _veils.Count;

    /// <summary>Takes over from the color of the veil below, or fades in if there is none.</summary>
    public Task Show(UIVeil? veil, bool instant = false)
    {
        if (veil == null || _veils.Contains(veil))
            return Task.CompletedTask;
        var below = _veils.LastOrDefault();
        _veils.Add(veil);
        below?.Hide(instant: true);
        return veil.Show(below, instant);
    }

    /// <summary>Restores the veil below, or fades out if there is none.</summary>
    public Task Hide(UIVeil? veil, bool instant = false)
    {
        if (veil == null || !_veils.Remove(veil))
            return Task.CompletedTask;
        var below = _veils.LastOrDefault();
        below?.Restore();
        return veil.Hide(instant || below != null);
    }

    /// <summary>Returns whether a window is open whose veil cannot darken an element with this sorting.</summary>
    public bool IsAnyBelow(int sorting) => _veils.Exists(veil => UISortingLayer.Of(veil.Object) < sorting);

    public void Clear() => _veils.Clear();
}
