namespace Core.Items;

/// <summary>Items are found from the start: a new profile gets its first ones before this step could add them.</summary>
[Setup(Grant = [SetupID.Items])]
public sealed class ItemSetupable : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
