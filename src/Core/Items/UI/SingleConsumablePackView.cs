namespace Core.Items;

/// <summary>Shows one pack outside a list.</summary>
public sealed class SingleConsumablePackView : Element
{
    readonly Anchor? _anchor;

    /// <param name="isFlySource">Whether the pack flies from this view when it is granted.</param>
    public SingleConsumablePackView(PackDisplay? display = null, bool isFlySource = true)
    {
        Display = display ?? new();
        Add(Display);
        _anchor = isFlySource ? Display.Image.Object.Add(new Anchor()) : null;
    }

    public PackDisplay Display { get; }

    public Task Initialize(IPack? pack, CancellationToken ct = default)
    {
        if (pack != null)
        {
            _anchor?.SetId(AnchorContext.AnchorOf(pack.Reference));
            Display.Show(pack);
        }
        return Task.CompletedTask;
    }

    /// <summary>Shows the first pack, if there is one.</summary>
    public Task Initialize(IReadOnlyList<IPack> packs, CancellationToken ct = default) =>
        Initialize(packs.Count > 0 ? packs[0] : null, ct);
}
