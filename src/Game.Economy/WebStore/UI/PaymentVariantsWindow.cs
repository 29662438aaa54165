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
    protected override WindowFrame Build() =>
        new("paymentlinks.variants.title")
        {
            new Button("paymentlinks.variants.web", () => SelectType(PaymentType.Aghanim)),
            new Button("paymentlinks.variants.store", () => SelectType(PaymentType.Store)),
        };

    void SelectType(PaymentType type)
    {
        Model.SetResult(type);
        Close();
    }
}
