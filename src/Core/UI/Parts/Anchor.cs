namespace Core.UI;

/// <summary>Registers its object as a named anchor while it is active.</summary>
public sealed class Anchor(string id = "") : Component
{
    string? _registeredID;

    public string ID { get; private set; } = id;

    public void SetId(string value)
    {
        ID = value;
        Register();
    }

    protected override void Enabled() => Register();

    protected override void Disabled()
    {
        if (_registeredID != null)
            AnchorManager.Unregister(_registeredID, Object);
        _registeredID = null;
    }

    /// <summary>Also runs on injection, which restores the anchors of objects kept for the next game state.</summary>
    [Inject]
    void Register()
    {
        Disabled();
        if (!IsActive)
            return;
        _registeredID = AnchorManager.VerifyId(ID);
        AnchorManager.Register(_registeredID, Object);
    }
}
