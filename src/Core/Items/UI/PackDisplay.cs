using System.Numerics;
using Engine.Graphics;

namespace Core.Items;

/// <summary>Shows a pack as its item's icon with the quantity below it, or beside it for a price.</summary>
public sealed class PackDisplay : Element
{
    public const string DefaultSpriteID = "ui";

    /// <summary>The smallest amount of each heap after the first. See <see cref="HeapID"/>.</summary>
    static readonly int[] HeapAmounts = [200, 1000, 2500, 6000, 15_000];

    /// <param name="iconSize">The side of the icon's box.</param>
    /// <param name="isPrice">Whether the quantity stands beside the icon, in the ink of its background.</param>
    public PackDisplay(float iconSize = 110, float textSize = 40, bool isPrice = false)
    {
        Image = new() { FixedSize = new(iconSize) };
        Label = new() { Style = new(textSize, true), MaxLines = 1 };
        ShowsTimes = !isPrice;
        if (!isPrice)
            Label.Ink = new(Color.White, Lettering.RimColor.ToColor());
        Line line = isPrice ? new Row { Gap = 12 } : new Column { Gap = -textSize * 0.4f };
        line.Pack = Align.Center;
        line.Add([Image, Label]);
        Add(line);
    }

    public Picture Image { get; }
    public Label Label { get; }

    /// <summary>The sprite variant. It is prefixed with the kind of pack, as in "unlimited_ui".</summary>
    public string SpriteID { get; set; } = DefaultSpriteID;
    public Format Format { get; set; } = Format.DigitGrouping;

    /// <summary>Whether an item that has heap sprites is shown as a heap that grows with the amount.</summary>
    public bool ShowsHeaps { get; set; }

    /// <summary>Whether counts are written as "×3". Currencies, which have heap sprites, never are.</summary>
    public bool ShowsTimes { get; set; }

    /// <summary>Receives the class name of the pack as its state, such as "UnlimitedPack".</summary>
    public StateViewContainer? Container { get; set; }

    /// <summary>Returns the id of the sprite variant of a heap, from 0 for the smallest to 5.</summary>
    public static string HeapID(int size) => $"heap_{size}";

    /// <summary>Shows the pack. An unknown item leaves the icon as it is.</summary>
    /// <returns>The item's definition, if there is one.</returns>
    public Item? Show(IPack? pack)
    {
        if (pack != null)
            Container?.State = pack.GetType().Name;
        var item = pack?.Reference.TryLoad();
        var hasHeaps = item?.HasSpriteData(HeapID(0)) == true;
        Image.ShowPack(
            pack,
            ShowsHeaps && hasHeaps && pack is ConsumablePack coins
                ? HeapID(HeapAmounts.Count(least => coins.Amount >= least))
                : SpriteID
        );
        Label.ShowQuantity(pack, Format, ShowsTimes && !hasHeaps);
        return item;
    }
}

public static class PackViewExtensions
{
    /// <summary>Shows a pack's quantity. Thousands are separated as in the player's language.</summary>
    /// <param name="showsTimes">Whether a count is written as "×3".</param>
    public static void ShowQuantity(
        this Label label,
        IPack? pack,
        Format format = Format.DigitGrouping,
        bool showsTimes = false
    )
    {
        var text = pack.Format(format);
        if (pack is not CountPack count || text == "")
        {
            label.IsLeftToRight = false;
            label.SetLiteral(text);
            return;
        }
        // Right-to-left text would put the sign behind the digits.
        label.IsLeftToRight = true;
        var sign =
            text[0] == '+' ? "+"
            : showsTimes ? "×"
            : "";
        if (format.HasFlag(Format.DigitGrouping) && count.Amount >= 1000)
            label.SetLiteral(sign + "{0:N0}", count.Amount);
        else
            label.SetLiteral(sign + text.TrimStart('+'));
    }

    /// <summary>
    /// Shows the sprite variant that suits a pack, with its scale and size. An unknown item changes nothing.
    /// </summary>
    public static void ShowPack(this Picture image, IPack? pack, string spriteID)
    {
        if (pack?.Reference.TryLoad()?.GetSpriteData(pack.FormatSpriteData(spriteID)) is not { } variant)
            return;
        image.Sprite = variant.Sprite ?? image.Sprite;
        if (variant.SetNativeSize)
            image.SetNativeSize();
        if (variant.Scale != 0)
            image.Object.Scale = new(new Vector2(variant.Scale), 1);
    }
}
