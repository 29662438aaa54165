namespace Core.Items;

/// <summary>The cell template for one item.</summary>
public sealed record PackViewOverride(ItemReference ItemReference, TemplateReference? ViewReference);

/// <summary>A list of packs, in a centered row by default.</summary>
public class PackListView(string element = nameof(PackView), Element? group = null)
    : ListView(element, group ?? new Row { Pack = Align.Center })
{
    readonly string _element = element;

    public IReadOnlyList<PackViewOverride> Overrides { get; init; } = [];

    /// <summary>Returns the template of a pack's cell.</summary>
    public string GetAssetReference(IPack? pack) =>
        Overrides.FirstOrDefault(entry => entry.ItemReference == pack?.Reference)?.ViewReference is { } view
        && view.IsReferenceValid()
            ? view.ToString()
            : _element;

    public override Task Spawn<TModel>(IReadOnlyList<TModel> models, CancellationToken ct = default) =>
        Spawn(models, model => GetAssetReference(model as IPack), ct);
}
