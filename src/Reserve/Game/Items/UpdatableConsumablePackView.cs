namespace Game.Items;

/// <summary>Shows one pack and counts up or down when its amount changes.</summary>
public sealed class UpdatableConsumablePackView : Row
{
    const float CountSeconds = 0.5f;

    readonly Picture _image = new() { FixedSize = new(90) };
    readonly Label _label = new(TextKind.Value);
    readonly BurstAnimator _counter = new();
    readonly Anchor _anchor = new();

    public UpdatableConsumablePackView()
    {
        Gap = 12;
        Pack = Align.Center;
        _image.Object.Add(_anchor);
        Add([_image, _label, _counter]);
    }

    public string SpriteID { get; init; } = PackDisplay.DefaultSpriteID;

    /// <summary>The format of packs that have no amount to count to.</summary>
    public Format Format { get; init; }

    public Task Initialize(IPack? pack)
    {
        if (pack == null)
            return Task.CompletedTask;
        _anchor.SetId(AnchorContext.AnchorOf(pack.Reference));
        _image.ShowPack(pack, SpriteID);
        UpdateCount(pack, instant: true);
        return Task.CompletedTask;
    }

    public Task Initialize(IEnumerable<IPack> packs) => Initialize(packs.FirstOrDefault());

    public void UpdateCount(IPack? pack, bool instant)
    {
        var amount = (pack as CountPack)?.Amount ?? 0;
        _counter.Object.IsActiveSelf = amount > 0;
        _label.Object.IsActiveSelf = amount <= 0;
        if (amount > 0)
            _counter.Animate(amount, instant ? 0 : CountSeconds);
        else
            _label.SetLiteral(pack.Format(Format));
    }

    public void UpdateCount(IEnumerable<IPack> packs, bool instant) => UpdateCount(packs.FirstOrDefault(), instant);
}
