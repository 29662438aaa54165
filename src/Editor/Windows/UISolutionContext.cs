namespace Editor.Windows;

/// <summary>Counts what keeps the keyboard, the camera and the paint tools from acting.</summary>
sealed class UISolutionContext(Canvas canvas)
{
    readonly HashSet<object> _blockers = [];

    /// <summary>Whether a dialog or a menu is open, or a text field has the focus.</summary>
    public bool HasBlocker => _blockers.Count > 0 || canvas.Focused is TextField;

    /// <summary>Adds a blocker. Each owner holds at most one.</summary>
    public void IncreaseBlockerCount(object owner) => _blockers.Add(owner);

    public void DecreaseBlockerCount(object owner) => _blockers.Remove(owner);

    public void ResetBlockerCounter()
    {
        _blockers.Clear();
        canvas.Focus(null);
    }
}
