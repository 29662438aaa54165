namespace Core.Items;

/// <summary>Lets every item of the game be found by its GUID.</summary>
[Setup(Grant = [SetupID.Items])]
public sealed class ItemSetupable(List<Item> items, AssetRegistry assets) : ISetupable
{
    public Task<bool> Setup()
    {
        foreach (var item in items) assets.Add(new(item.Reference.ToString(), item.Name, typeof(Item), () => item));
        return Task.FromResult(true);
    }
}
