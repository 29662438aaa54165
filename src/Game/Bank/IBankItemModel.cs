namespace Game.Bank;

/// <summary>An entry of an open shop.</summary>
public interface IBankItemModel
{
    BankItemType Type { get; }
    string ID { get; }
    TemplateReference? View { get; }
    int Priority { get; }

    bool IsActive();
}
