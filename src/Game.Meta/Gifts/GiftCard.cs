using System.Numerics;
using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Meta.Gifts;

enum GiftState
{
    Locked,
    Available,
    Claimed,
}

/// <summary>
/// The ground of one gift in a series. It is dim while locked, stands up when available and sinks once claimed.
/// </summary>
class GiftCard : Pressable
{
    const float ChangeSeconds = 0.5f;
    static readonly Sprite Raised = EventArt.Slab(Toy.Cream),
        Tick = EventArt.Tick;
    static readonly AudioReference UnlockSound = new("sounds/unlock");

    readonly Sprite _dim,
        _sunk;
    readonly Picture _tick = new(Tick) { Place = Place.At(1, 1, 76, 76, 8, 10), Alpha = 0 };

    [Inject]
    readonly IAudioManager _audio = null!;

    public GiftCard(EventLook look)
    {
        _dim = EventArt.Slab(
            Tone.Of(0) with
            {
                Tint = look.Deck.Light(0.14f),
                Specular = look.Deck.Light(0.22f),
                Shadow = look.Deck.Light(0.04f),
                Outline = look.Deck.Deep(0.08f),
            }
        );
        _sunk = EventArt.Basin(look);
        Add([Face, _tick]);
    }

    /// <summary>The state that is shown, or <c>null</c> before the first.</summary>
    public GiftState? State { get; private set; }

    public override bool BlocksPointer => Clicked != null;
    public override bool CanFocus => Clicked != null && State == GiftState.Available;

    /// <summary>The area for the card's contents.</summary>
    public Slice Face { get; } = new();

    public static PackDisplay Display(IPack pack, float size)
    {
        var display = new PackDisplay(size, Math.Max(38, size * 0.3f)) { ShowsHeaps = true, IgnoresPointer = true };
        display.Show(pack);
        return display;
    }

    /// <summary>Replaces the children of a row with the pictures of some packs.</summary>
    public static void Fill(Element row, IEnumerable<IPack> packs, float size) =>
        Fill(row, packs.Select(pack => Display(pack, size)));

    /// <summary>Fills a row that is low but wide: each amount stands beside its picture.</summary>
    public static void FillLine(Element row, IReadOnlyList<IPack> packs, float size)
    {
        var scale = packs.Count > 1 ? 0.6f : 1;
        Fill(
            row,
            packs.Select(pack =>
            {
                var display = new PackDisplay(size * scale, Math.Max(38, 64 * scale), isPrice: true)
                {
                    ShowsTimes = true,
                    IgnoresPointer = true,
                };
                display.Show(pack);
                return display;
            })
        );
    }

    static void Fill(Element row, IEnumerable<PackDisplay> displays)
    {
        foreach (var child in row.Elements.ToList())
            child.Object.Destroy();
        row.Add(displays);
    }

    /// <summary>Makes an element spring back from a larger size.</summary>
    public static void Bounce(Element element, float amount)
    {
        if (element.Object.Scene?.Loop is not { } loop)
            return;
        loop.Play(
                ChangeSeconds,
                t => element.Object.Scale = new(new Vector2(1 + amount * (1 - t)), 1),
                Ease.OutElastic,
                element.Object.DestroyToken
            )
            .Forget();
    }

    public void SetState(GiftState state, bool animate)
    {
        var isChanged = state != State;
        State = state;
        Face.Sprite = state switch
        {
            GiftState.Available => Raised,
            GiftState.Claimed => _sunk,
            _ => _dim,
        };
        Face.Ink = new(state == GiftState.Available ? Toy.Night.Tint.ToColor() : Color.White);
        Face.Alpha = state == GiftState.Claimed ? 0.7f : 1;
        _tick.Alpha = state == GiftState.Claimed ? 1 : 0;
        if (!animate || !isChanged || state == GiftState.Locked)
            return;
        if (state == GiftState.Claimed)
        {
            Bounce(_tick, 1);
            return;
        }
        Bounce(Face, 0.16f);
        _audio.PlaySound(UnlockSound);
    }
}
