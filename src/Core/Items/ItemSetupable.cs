namespace Core.Items;

/// <summary>The items are there from the beginning: a new profile gets its first ones before any service that could bring them.</summary>
[Setup(Grant = [SetupID.Items])]
public sealed class ItemSetupable : ISetupable
{
    public Task<bool> Setup() => Task.FromResult(true);
}
