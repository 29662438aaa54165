using Engine.Graphics;
using Game.Widgets;

namespace Game.Economy.Offers;

/// <summary>The base of widgets that show how far an offer is filled. Points that fly land on its emblem.</summary>
abstract class ScoredOfferWidget : OfferWidget
{
    readonly ProgressBar _progressBar = new() { Place = Place.At(0.5f, 0, 290, 48, 0, 52), IgnoresPointer = true };
    Reaction _reaction = null!;

    /// <summary>The points at which the offer is full.</summary>
    protected abstract int Target { get; }

    protected abstract bool IsReady { get; }

    ScoredOfferModel Scored => Offer.As<ScoredOfferModel>();

    protected override Element Build()
    {
        _progressBar.Object.Scale = new(0.5f, 0.5f, 1);
        _reaction = Face.Emblem.Object.Add(
            new Reaction { Animator = FlyReactionBase.AddBounce(Face.Emblem.Object), UseAnchors = true }
        );
        Face.Add(_progressBar);
        return base.Build();
    }

    protected override async Task OnInitialize(CancellationToken ct)
    {
        await base.OnInitialize(ct);
        _reaction.Widget = this;
        Badge.SetBadgeID(Scored.BadgeID);
        UpdateState();
    }

    /// <summary>The key of the caption that replaces the count while the offer is ready.</summary>
    protected virtual string? ReadyCaption => null;

    protected virtual void UpdateState()
    {
        var shown = Math.Min(Scored.Score, Target);
        _progressBar.Value = Target > 0 ? (float)shown / Target : 1;
        Face.Look = IsReady ? WidgetLook.Claim : WidgetLook.Running;
        Face.SetCaption(
            IsReady && ReadyCaption != null ? ReadyCaption : LocalizationText.Literal("{0}/{1}", shown, Target)
        );
    }

    sealed class Reaction : FlyReactionBase
    {
        public ScoredOfferWidget? Widget { get; set; }

        protected override IEnumerable<ItemReference> Items => Widget == null ? [] : [Widget.Scored.ScoreItem];

        public override bool CanReact(IPack pack) =>
            Widget is { Scored: { IsFulfill: false } offer }
            && pack.Reference == offer.ScoreItem
            && offer.Score < Widget.Target;
    }
}

/// <summary>A bar with its count on it, such as "3/5".</summary>
sealed class CountBar : ProgressBar
{
    readonly Label _count = new()
    {
        Style = new(34, true),
        MaxLines = 1,
        Ink = Bank.Showcase.RimmedInk,
        IsLeftToRight = true,
    };

    public CountBar() => Add(_count);

    /// <summary>Without a target, the bar is full and has no count.</summary>
    public Task Show(int amount, int target, bool instantly, CancellationToken ct = default)
    {
        _count.Object.IsActiveSelf = target > 0;
        _count.SetLiteral("{0}/{1}", Math.Min(amount, target), target);
        return UpdateValue(target > 0 ? Math.Min(1, (float)amount / target) : 1, instantly, ct: ct);
    }
}
