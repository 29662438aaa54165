namespace Game.Bank;

/// <summary>A configured item of a shop.</summary>
public interface IBankItem
{
    BankItemType Type { get; }
    string ID { get; }

    /// <summary>The key of the title.</summary>
    string? Title { get; }
    TemplateReference? Icon { get; }

    /// <summary>The template of the entry's view, or <c>null</c> for the shelf's own.</summary>
    TemplateReference? View { get; }
    BankSale Sale { get; }

    /// <summary>Higher values are shown first.</summary>
    int Priority { get; }
}

/// <summary>An entry that must not expire while the shop shows it.</summary>
public interface IBankItemMutexModel
{
    void SetMutex(bool value);
}

/// <summary>An entry that is shown together with the others of its group.</summary>
public interface IBankItemGrouping
{
    string? GroupID { get; }
}

/// <summary>An entry that draws attention to itself until the player has seen it.</summary>
public interface IBankItemFocusModel
{
    bool NeedsFocus { get; set; }

    /// <summary>Records that the player has seen the entry.</summary>
    void ClearFocus();
}

/// <summary>An open shop.</summary>
public interface IBankModel
{
    string ID { get; }
    string Segment { get; }
    string Source { get; }
    IReadOnlyList<IBankItemModel> Items { get; }
}

public interface IBankLifecycle : IUILifecycle
{
    /// <summary>The best outcome of the visit's purchases.</summary>
    BankResult Result { get; set; }
    BankOption Option { get; }

    /// <summary>Rebuilds the entries.</summary>
    void Refresh();
}
