using Engine.Graphics;

namespace Game.Economy.WebStore;

public sealed class PaymentVariantsWindowModel : WindowModel
{
    public PaymentVariantsWindowModel(Product product)
    {
        Layer = UILayer.Overlay;
        Product = product;
    }

    public Product Product { get; }

    /// <summary>The player's choice, or none if the window was closed without one.</summary>
    public PaymentType Result { get; private set; }

    public void SetResult(PaymentType result) => Result = result;
}

/// <summary>Asks the player how to pay.</summary>
sealed class PaymentVariantsWindow : Window<PaymentVariantsWindowModel>
{
    readonly PaymentVariantView[] _views = [new AghanimPaymentVariantView(), new StorePaymentVariantView()];

    protected override WindowFrame Build() => new("paymentlinks.variants.title", Toy.Azure) { _views[0], _views[1] };

    protected override Task ShowInitiation(CancellationToken ct)
    {
        foreach (var view in _views)
        {
            view.Initialize(Model.Product);
            view.OnSelected = SelectType;
        }
        return base.ShowInitiation(ct);
    }

    protected override Task HideInitiation(CancellationToken ct)
    {
        foreach (var view in _views)
            view.OnSelected = null;
        return base.HideInitiation(ct);
    }

    void SelectType(PaymentType type)
    {
        Model.SetResult(type);
        Close();
    }
}

/// <summary>One way to pay, with its price on a button.</summary>
abstract class PaymentVariantView : Inlay
{
    [Inject]
    protected readonly PurchaseManager PurchaseManager = null!;

    protected PaymentVariantView(string title, Tone tone)
    {
        Body.Add(new Label(title, TextKind.Heading) { MaxLines = 1 });
        Price = new(default, () => OnSelected?.Invoke(PaymentType), tone) { FixedSize = new(520, 126) };
        Add(Body);
    }

    public Action<PaymentType>? OnSelected { get; set; }
    public abstract PaymentType PaymentType { get; }

    protected Column Body { get; } = new() { Gap = 16, Grow = 1 };
    protected Button Price { get; }

    public abstract void Initialize(Product product);

    protected void ShowPrice(string? price) => Price.SetLiteral("{0}", string.IsNullOrEmpty(price) ? "..." : price);
}

sealed class StorePaymentVariantView : PaymentVariantView
{
    public StorePaymentVariantView()
        : base("paymentlinks.variants.store", Toy.Cream) => Body.Add(Price);

    public override PaymentType PaymentType => PaymentType.Store;

    public override void Initialize(Product product) => ShowPrice(PurchaseManager.GetPrice(product));
}

sealed class AghanimPaymentVariantView : PaymentVariantView
{
    readonly PriceLabel _sourcePrice = new(44) { IsCrossedOut = true };
    readonly Label _discount = new() { Style = new(44, true), MaxLines = 1 };
    readonly BenefitLabel _bonus = new(44);
    readonly Chip _bonusChip = new(Theme.Brand.Shadow);

    [Inject]
    readonly AghanimStoreController _webStore = null!;

    public AghanimPaymentVariantView()
        : base("paymentlinks.variants.web", Theme.Go)
    {
        _bonusChip.Add(_bonus);
        var benefits = new Row { Gap = 18, Pack = Align.Center };
        benefits.Add([_sourcePrice, new Chip(Theme.Stop.Shadow) { _discount }, _bonusChip]);
        Body.Add([new Picture(PrizeArt.Coins(2), 240), benefits, Price, new Label("paymentlinks.variants.hint")]);
    }

    public override PaymentType PaymentType => PaymentType.Aghanim;

    public override void Initialize(Product product)
    {
        ShowPrice(_webStore.GetPrice(product));
        _sourcePrice.Show(PurchaseManager.GetPrice(product));
        _discount.Set("paymentlinks.discount", _webStore.GetPriceDiscountPercent());
        _bonus.Show(_webStore.GetBenefitValue(product));
        _bonusChip.Object.IsActiveSelf = _webStore.GetBonusForPurchase(product) > 0;
    }
}
