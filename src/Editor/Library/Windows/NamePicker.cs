namespace Editor.Library;

/// <summary>A row that picks a name from a list or, after its button, takes a new one.</summary>
sealed class NamePicker : Column
{
    readonly Dropdown _list;
    readonly TextField _text;

    /// <param name="picked">Called when the designer picks a name from the list.</param>
    /// <param name="switched">Called when the designer switches between the list and the field.</param>
    public NamePicker(string listLabel, string newLabel, Sprite newIcon, Action? picked = null, Action? switched = null)
    {
        Gap = 0;
        Align = Align.Stretch;
        _list = this.AddDropdown(listLabel, (_, _) => picked?.Invoke());
        _list.FieldRow().AddButton(newIcon, newLabel, StartNew, ButtonStyle.Success);
        _text = this.AddText(newLabel, "");
        var back = _text
            .FieldRow()
            .AddButton(Icons.ArrowLeft, "Back to the list", () => Switch(() => ShowList(_list.Choices, Value)));

        // It gives up the typed name, which Tab and Enter would do unseen.
        back.IsPointerOnly = true;

        void StartNew()
        {
            Switch(() => ShowNew(Value ?? ""));
            _text!.FocusText();
        }

        void Switch(Action show)
        {
            show();
            switched?.Invoke();
        }
    }

    /// <summary>Whether the field for a new name is shown instead of the list.</summary>
    public bool IsNew { get; private set; }

    /// <summary>The typed or picked name, or <c>null</c> if the list is empty.</summary>
    public string? Value => IsNew ? _text.Value : _list.Value;

    /// <summary>Replaces the list's names, and picks one of them or else the first.</summary>
    public void SetChoices(IEnumerable<string> names, string? pick = null)
    {
        List<string> choices = [.. names];
        _list.SetChoices(choices, Math.Max(0, choices.IndexOf(pick!)));
    }

    public void ShowList(IEnumerable<string> names, string? pick = null)
    {
        SetChoices(names, pick);
        SetNew(false);
    }

    public void ClearPick() => _list.Index = -1;

    /// <summary>Shows the field with a name, or else with what was last typed.</summary>
    public void ShowNew(string? name = null)
    {
        _text.Value = name ?? _text.Value;
        SetNew(true);
    }

    void SetNew(bool isNew)
    {
        IsNew = isNew;
        _list.FieldRow().SetVisible(!isNew);
        _text.FieldRow().SetVisible(isNew);
    }
}
