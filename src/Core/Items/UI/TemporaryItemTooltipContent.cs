using Engine.Graphics;

namespace Core.Items;

/// <param name="separator">Whether a line is drawn above the item.</param>
public sealed class TemporaryItemTooltipContentInjection(
    UnlimitedPack pack,
    bool separator,
    int order,
    string? instanceID = null
) : UIModuleInjection(nameof(TemporaryItemTooltipContent), Tooltip.Root, instanceID ?? $"content_{order}", order)
{
    public UnlimitedPack Pack => pack;
    public bool Separator => separator;
}

/// <summary>One line of the tooltip of timed items. It disappears when its time is up.</summary>
public sealed class TemporaryItemTooltipContent : UIModule<TemporaryItemTooltipContentInjection>, IDrawn
{
    [Inject]
    readonly ItemManager _itemManager = null!;

    readonly TemporaryItemSubWidget _line = new() { Place = Place.Center(300, 96) };

    public void Draw(Painter painter)
    {
        if (Injection.Separator)
            painter.Fill(new(0, -10), new(Size.X, 3), Color.White.Fade(0.3f));
    }

    protected override Element Build() => _line;

    protected override Task OnInitialize(CancellationToken ct)
    {
        _line.Initialize(_itemManager, () => Object.IsActiveSelf = false);
        _line.Setup(Injection.Pack.Reference);
        return Task.CompletedTask;
    }
}
