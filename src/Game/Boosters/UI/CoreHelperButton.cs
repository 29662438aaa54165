using Engine.Graphics;
using Kernel.Boosters;
using Kernel.Level;

namespace Game.Boosters.UI;

/// <summary>A booster's button in a level. It also shows free uses and can draw attention to itself.</summary>
public class CoreHelperButton : HelperButtonBase
{
    /// <summary>The least number of seconds between two bounces for attention.</summary>
    const float ReactMinDelay = 5;
    const float ReactDelay = 0.5f;

    /// <summary>The pause after which clicks in a new level are no longer meant for "Try again".</summary>
    const float PauseSeconds = 0.5f;

    static readonly AudioReference BounceSound = new("sounds/land");

    [Inject]
    protected readonly LevelModel LevelModel = null!;

    /// <summary><c>null</c> in game modes without free boosters.</summary>
    [Inject(Optional = true)]
    readonly FreeTrickManager? _freeTricks = null;

    [Inject]
    readonly IHapticManager _haptics = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    [Inject]
    readonly Loop _loop = null!;
    readonly HintArrow _hintArrow = new();
    readonly ButtonAnimator _buttonAnimator;
    double _lastReact;
    Tween? _react;

    /// <param name="anchor">The id of an anchor on a child of the button, by which other screens find it.</param>
    public CoreHelperButton(ItemReference helperReference, string anchor)
        : base(helperReference)
    {
        _buttonAnimator = Object.Add(new ButtonAnimator());
        Object.Add(new HoverTooltip(Explain));
        var marker = new Element();
        marker.Object.Add(new Anchor(anchor));
        Add([marker, _hintArrow]);
        SetActiveHintMode(false);
    }

    protected override State? FreeState =>
        GetFreeTrickState() switch
        {
            FreeTrickState.Default => null,
            FreeTrickState.Free => State.Free,
            _ => State.Vip,
        };

    public FreeTrickState GetFreeTrickState() => _freeTricks?.GetTrickState(HelperReference) ?? FreeTrickState.Default;

    public bool IsFreeTrickAvailable() => GetFreeTrickState() != FreeTrickState.Default;

    /// <summary>Points an arrow at the button and makes it breathe.</summary>
    public void SetActiveHintMode(bool active)
    {
        _hintArrow.Object.IsActiveSelf = active;
        _buttonAnimator.Breathing = active;
    }

    public override void OnClick()
    {
        if (!IsValid || LevelModel.FastMode)
            return;
        if (CurrentState == State.Locked)
        {
            HelpersManager.ShowLockedHint();
            Animator.Play(LOCK_ANIM);
        }
        base.OnClick();
    }

    protected override bool IsAffectedBy(Transaction transaction) =>
        base.IsAffectedBy(transaction) || IsFreeTrickAvailable();

    protected override void OnLanded() => _haptics.Play(HapticType.SoftImpact);

    protected override void OnArrived() => Bounce();

    LocalizationText Explain() =>
        CurrentState != State.Locked && HelpersManager.Get(HelperReference) is { } helper
            ? new(helper.WindowDescriptionKey, helper.WindowDescriptionParams)
            : default;

    void Bounce()
    {
        UpdateState();
        Animator.Play(BOUNCE_ANIM);
        // All free boosters bounce together, once for each transaction.
        _audio.PlaySound(BounceSound);
    }

    [EventHandler(GameStateEvent.READY)]
    void OnLevelReady() => WaitForPause(PauseSeconds);

    [EventHandler(HelperEvent.APPLIED)]
    void OnHelperApplied(ItemReference helperReference)
    {
        if (helperReference == HelperReference)
            UpdateState();
    }

    [EventHandler(ItemHelperEvent.REACT)]
    void OnReact(ItemReference itemReference)
    {
        if (
            itemReference != HelperReference
            || CurrentState == State.Locked
            || !IsActive
            || _loop.Frame.Time - _lastReact < ReactMinDelay
        )
            return;
        _react?.Kill();
        _react = _loop.Tweens.Start(new Tween(ReactDelay, WaitToReact) { Target = _hintArrow });
    }

    void WaitToReact(float progress)
    {
        if (progress < 1)
            return;
        _lastReact = _loop.Frame.Time;
        Bounce();
    }

    /// <summary>A bobbing arrow above the button, or beside it where the buttons stand in a column.</summary>
    sealed class HintArrow : Element, IDrawn
    {
        const float Bob = 14;

        static readonly Place Above = new(new(0.5f, 1), new(0.5f, 1), new(0.5f, 0), new(0, -6), new(72, 76)),
            Beside = Place.Center(72, 76, -130);

        static readonly Sprite Arrow = new Recipe("booster.hint.arrow", new(72, 76), 24, 0, (canvas, _) =>
        {
            using var shape = SkiaSharp.SKPath.ParseSvgPathData(
                "M28 0 H44 Q50 0 50 6 V30 H65 Q73 30 68 37 L41 66 Q36 71 31 66 L4 37 Q-1 30 7 30 H22 V6 Q22 0 28 0 Z"
            );
            Mould.Solid(canvas, shape, Theme.Gold, 7, 0);
        });

        public HintArrow()
        {
            Place = Above;
            IgnoresPointer = true;
        }

        protected override void Enabled() => PointAtButton();

        protected override void Update(float dt) => PointAtButton();

        void PointAtButton()
        {
            var canvas = Object.FindInParents<Canvas>()!;
            var isColumn = canvas.ViewSize.X > canvas.ViewSize.Y;
            // The layout mirrors the place, but not the picture.
            Object.Angle =
                !isColumn ? 0
                : canvas.IsRightToLeft ? -90
                : 90;
            Place = isColumn ? Beside : Above;
        }

        public void Draw(Painter painter)
        {
            var swing = MathF.Abs(MathF.Sin((float)(Object.Scene!.Loop.Frame.UnscaledTime % 1) * MathF.Tau));
            painter.Draw(Arrow, new(0, Bob * swing), Size);
        }
    }
}
