namespace Core.Rewards;

/// <summary>A list of reward entries, in a centered row by default.</summary>
public class RewardListView(string element = nameof(RewardEntryView), Element? group = null)
    : ListView(element, group ?? new Row { Pack = Align.Center })
{
    readonly string _element = element;

    /// <summary>The template of entries that are marked special; by default the ordinary one.</summary>
    public string? SpecialElement { get; init; }
    public IReadOnlyList<PackViewOverride> Overrides { get; init; } = [];

    /// <summary>Whether entries that are marked hidden are left out.</summary>
    public bool HideHidden { get; init; }

    /// <summary>Finds the override for a pack's item. An override without a template leaves the item out.</summary>
    public bool TryGetAssetReference(IPack? pack, out string? template)
    {
        var found = Overrides.FirstOrDefault(entry => entry.ItemReference == pack?.Reference);
        template = found?.ViewReference?.AssetGUID;
        return found != null;
    }

    /// <summary>
    /// Returns the template of an entry: its item's override, its own, the special one or the default.
    /// </summary>
    public string? GetAssetReference(RewardEntry entry)
    {
        if (TryGetAssetReference(entry.Pack, out var template))
            return template;
        if (entry.View?.Reference is { } own && own.IsReferenceExist())
            return own.AssetGUID;
        return entry.View is { Special: true } ? SpecialElement ?? _element : _element;
    }

    public override Task Spawn<TModel>(IReadOnlyList<TModel> models, CancellationToken ct = default) =>
        Spawn(
            [.. models.Cast<RewardEntry>().Where(entry => !HideHidden || entry.View is not { Hidden: true })],
            GetAssetReference,
            ct
        );
}
