using System.Numerics;
using Engine.Graphics;

namespace Game.Economy.WebStore;

/// <summary>
/// The price of a product in the way the player pays. A tag above it shows the web store's bonus or the price that is
/// crossed out.
/// </summary>
public class PurchasingPriceView : Element
{
    readonly PriceLabel _price,
        _sourcePrice = new(28) { IsCrossedOut = true };
    readonly BenefitLabel _benefitValue = new(28);

    [Inject]
    protected readonly PurchaseManager PurchaseManager = null!;

    [Inject]
    readonly PurchaseProxy _proxy = null!;

    Product? _product;

    public PurchasingPriceView(float textSize = 54)
    {
        var tag = new Chip(Toy.Night.Tint) { _sourcePrice, _benefitValue };
        tag.IgnoresLayout = true;
        tag.Place = new(new(0.5f, 1), new(0.5f, 1), new(0.5f, 0), new(0, -4), default);
        Add([_price = new(textSize), tag]);
        PaymentTypeState =
        [
            new StateViewActivity(tag, "web_bonus", "web_discount", "overwrite", "overwrite_bonus"),
            new StateViewActivity(_sourcePrice, "web_discount", "overwrite", "overwrite_bonus"),
            new StateViewActivity(_benefitValue, "web_bonus", "overwrite_bonus"),
        ];
        PaymentTypeState.State = "inapp";
    }

    public StateViewContainer PaymentTypeState { get; }
    public bool IsInAppPayment { get; private set; } = true;

    protected BenefitType BenefitType { get; private set; }

    public void Initialize(Product? product)
    {
        _product = product;
        UpdatePrice();
    }

    [EventHandler(PurchaseEvent.READY)]
    public void UpdatePrice()
    {
        if (_product == null)
        {
            _price.Show(null);
            return;
        }
        var price = _proxy.GetPrice(_product, out var benefit);
        _price.Show(IsInAppPayment ? PurchaseManager.GetPrice(_product) : price);
        _sourcePrice.Show(GetSourcePrice());
        _benefitValue.Show(benefit);
    }

    protected virtual string? GetSourcePrice() => PurchaseManager.GetPrice(_product);

    protected virtual void UpdatePaymentState() =>
        PaymentTypeState.State = IsInAppPayment ? "inapp" : $"web_{BenefitType}".ToLowerInvariant();

    protected override Vector2 MeasureContent(float width) => _price.Measure(width);

    [Inject]
    void Inject(PaymentLinksManager links)
    {
        if (links.IsActive)
            SetPayment(links.PaymentType, links.GetBenefitType());
        else
            SetPayment(PaymentType.None, default);
    }

    [EventHandler(PaymentLinksEvent.PAYMENT_TYPE_CHANGED)]
    void OnPaymentTypeChanged(PaymentLinksEvent e) => SetPayment(e.PaymentType, e.BenefitType);

    void SetPayment(PaymentType paymentType, BenefitType benefitType)
    {
        IsInAppPayment = paymentType != PaymentType.Aghanim;
        BenefitType = benefitType;
        UpdatePaymentState();
        UpdatePrice();
    }
}

/// <summary>A price that can show another product's price crossed out.</summary>
public sealed class OverwritePurchasingPriceView(float textSize = 54) : PurchasingPriceView(textSize)
{
    SourceProduct? _sourceProduct;

    public bool IsSourceEmpty => string.IsNullOrEmpty(_sourceProduct?.ID);

    public void SetSourceProduct(SourceProduct? product)
    {
        _sourceProduct = product;
        UpdatePaymentState();
        UpdatePrice();
    }

    protected override string? GetSourcePrice() =>
        IsSourceEmpty ? base.GetSourcePrice() : PurchaseManager.GetPrice(_sourceProduct);

    protected override void UpdatePaymentState()
    {
        if (IsSourceEmpty || !IsInAppPayment && BenefitType == BenefitType.Discount)
            base.UpdatePaymentState();
        else
            PaymentTypeState.State = IsInAppPayment ? "overwrite" : "overwrite_bonus";
    }
}

/// <summary>A button that shows the price of a product.</summary>
public sealed class PurchaseButton : Button
{
    public PurchaseButton(Action? clicked = null, Tone? tone = null, float textSize = 54)
        : base(default, clicked, tone)
    {
        Append(Price = new(textSize));

        // The button has no text, so nothing may push the price off the middle.
        Price.Object.Parent!.Get<Row>()!.Gap = 0;
    }

    public OverwritePurchasingPriceView Price { get; }

    /// <summary>Adds a price of another kind, such as one in coins, to show in place of <see cref="Price"/>.</summary>
    public void AddPrice(Element price) => Append(price);
}
