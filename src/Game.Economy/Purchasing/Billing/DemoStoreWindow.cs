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
    readonly Label _price = new(TextKind.Value);

    protected override WindowFrame Build() =>
        new("purchase.demo.title")
        {
            _price,
            new Label("purchase.demo.text"),
            new Button("purchase.demo.take", Accept),
            new Button("purchase.demo.cancel", Close, Theme.Steel),
        };

    protected override void OnInitialize() =>
        _price.SetLiteral("{0}", Model.Product.Metadata?.LocalizedPriceString ?? "");

    void Accept()
    {
        Model.IsAccepted = true;
        Close();
    }
}
