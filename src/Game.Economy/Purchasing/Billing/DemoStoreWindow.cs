using Engine.Graphics;

namespace Game.Economy.Purchasing;

sealed class DemoStoreWindowModel : WindowModel
{
    public DemoStoreWindowModel(StoreProduct product)
    {
        Layer = UILayer.Overlay;
        Product = product;
    }

    public StoreProduct Product { get; }
    public bool IsAccepted { get; set; }
}

/// <summary>Takes the place of a store's payment sheet.</summary>
sealed class DemoStoreWindow : Window<DemoStoreWindowModel>
{
    readonly PackListView _goods = new(nameof(DemoGoodsView)) { Grow = 1 };
    readonly Label _price = new(TextKind.Heading) { MaxLines = 1 };

    [Inject]
    readonly PurchaseCoordinator _purchases = null!;

    protected override WindowFrame Build() =>
        new("purchase.demo.title", Toy.Azure)
        {
            new Inlay { _goods },
            _price,
            new Label("purchase.demo.text"),
            new Button("purchase.demo.take", Accept) { IsDefault = true },
            new Button("purchase.demo.cancel", Close, Theme.Steel),
        };

    protected override Task OnInitializeAsync(CancellationToken ct)
    {
        _price.SetLiteral("{0}", Model.Product.Metadata?.LocalizedPriceString ?? "");
        return _goods.Spawn([.. _purchases.Current?.Product.Reward.Packs.Take(4) ?? []], ct);
    }

    void Accept()
    {
        Model.IsAccepted = true;
        Close();
    }
}

sealed class DemoGoodsView() : PackView(new(140, 48) { ShowsHeaps = true });
