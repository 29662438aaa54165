using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Competitions.Battlepass;

enum BattlepassChestState
{
    /// <summary>The last level has not been reached.</summary>
    Locked = 0,
    Active = 1,
    Full = 2,
}

/// <summary>The chest below the ladder. It is claimed only when it is full.</summary>
sealed class BattlepassChestView : Pressable
{
    public const float Height = 180;

    const float FillSeconds = 0.4f,
        FlySeconds = 0.9f,
        FlyHeight = 260;

    static readonly Sprite Velvet = BattlepassArt.Velvet,
        Ready = EventArt.Slab(Toy.Cream),
        Plain = EventArt.Slab(BattlepassArt.Plain),
        Closed = RewardChestView.SpriteOf(ChestKind.Red),
        Open = RewardChestView.SpriteOf(ChestKind.Red, open: true);

    [Inject]
    readonly TooltipController _tooltips = null!;

    [Inject]
    readonly WindowManager _windows = null!;

    [Inject]
    readonly Loop _loop = null!;

    readonly Slice _ground = new();
    readonly Picture _chest = new() { Place = Place.At(0, 0.5f, 180, 170, 24, 14) },
        _lock = new(IconArt.Lock) { Place = Place.At(0, 1, 60, 60, 164, 6) },
        _currency = new() { Place = Place.At(0, 0.5f, 72, 72, -30) };
    readonly Label _title =
            new("battlepass.chest")
            {
                Style = new(44, true),
                Side = Side.Start,
                MaxLines = 1,
                Ink = BattlepassArt.TitleInk,
                Place = Place.At(0, 1, 500, 62, 240, -20),
            },
        _amount =
            new()
            {
                Style = new(34, true),
                MaxLines = 1,
                Ink = new(Color.White, Lettering.RimColor.ToColor()),
            };
    readonly DeckBar _bar = new() { Place = Place.At(0, 0, 480, 48, 270, 40) };
    readonly PackDisplay _flyer = new(130, 52)
    {
        ShowsHeaps = true,
        IgnoresPointer = true,
        Place = Place.At(0, 0.5f, 180, 170, 24, 14),
    };
    readonly Button _claim;
    readonly SquareButton _info;
    BattlepassGlobalModel _pass = null!;
    bool _isPurchased;
    float _shownCount;

    public BattlepassChestView()
    {
        Clicked = OnClick;
        _claim = new("battlepass.claim", OnClick) { Text = TextKind.Value, Place = Place.At(1, 0.53f, 220, 100, -24) };
        _info = new(Sign.Help, OnInfoClick, side: 84) { Place = Place.At(1, 0.53f, x: -40) };
        _bar.Add([_amount, _currency]);
        Add([_ground, _chest, _lock, _title, _bar, _claim, _info, _flyer]);
    }

    public BattlepassChestState State { get; private set; }

    BattlepassChestConfig Config => _pass.Table.ChestConfig!;

    /// <summary>Shows the chest as the player last saw it.</summary>
    public void Initialize(BattlepassGlobalModel pass)
    {
        _pass = pass;
        _flyer.Alpha = 0;
        _currency.Sprite = Config.Reward!.Packs.FirstOrDefault()?.Reference.LoadItemIcon();
        ShowState(
            pass.Data.VisualScore,
            pass.IsChestUnlocked() && (pass.Data.PaidVisual || Config.Requirement == null)
        );
        ShowCount(pass.Record.ChestVisualCounter);
    }

    /// <summary>Shows the chest as it is now, and runs the bar there.</summary>
    public Task AnimateProgress(CancellationToken ct)
    {
        var count = _pass.GetChestRewardCount(_pass.GetFullScore());
        _pass.SyncChestVisualAndClaimedCounter(count * Config.RewardAmount, count);
        ShowState(_pass.GetFullScore(), _pass.IsChestUnlocked());
        return AnimateCount(count, ct);
    }

    /// <summary>Shows the chest as filling, if it was still shown as out of reach.</summary>
    public void Reach()
    {
        if (State == BattlepassChestState.Locked)
            ShowState(_pass.GetChestStartScore(), _isPurchased);
    }

    /// <summary>Runs the bar to a number of rewards. The chest bounces when it gains one.</summary>
    public async Task AnimateCount(int count, CancellationToken ct)
    {
        var from = _shownCount;
        if (from == count)
            return;
        await _loop.Play(
            FillSeconds,
            t =>
            {
                ShowCount(float.Lerp(from, count, t));
                var bounce = count > from ? 0.15f * MathF.Sin(t * MathF.PI) : 0;
                _chest.Object.Scale = new(1 + bounce, 1 + bounce, 1);
            },
            Ease.Linear,
            ct,
            this
        );
    }

    void ShowState(int score, bool isPurchased)
    {
        _isPurchased = isPurchased;
        State =
            score < _pass.GetChestStartScore() ? BattlepassChestState.Locked
            : _pass.IsChestFull(score) ? BattlepassChestState.Full
            : BattlepassChestState.Active;
        var canClaim = State == BattlepassChestState.Full && isPurchased;
        _ground.Sprite =
            canClaim ? Ready
            : State == BattlepassChestState.Locked ? Plain
            : Velvet;
        _chest.Sprite = State == BattlepassChestState.Full ? Open : Closed;
        _chest.Object.Scale = new(1);

        // The chest lights up once it is the next stop.
        _chest.Alpha = score < _pass.Table.Levels[^2] ? 0.55f : 1;
        _lock.Object.IsActiveSelf = !isPurchased;
        _claim.Object.IsActiveSelf = canClaim;
        _info.Object.IsActiveSelf = !canClaim;
    }

    void ShowCount(float count)
    {
        _shownCount = count;
        _bar.Value = count / Config.RewardsLimit;
        _amount.SetLiteral("{0}/{1}", (int)(count * Config.RewardAmount), Config.RewardsLimit * Config.RewardAmount);
    }

    void OnClick()
    {
        if (State == BattlepassChestState.Full && !_isPurchased)
            _pass.ShowOffer(BattlepassMainScreen.OfferSource);
        else if (State == BattlepassChestState.Full && _pass.ClaimChestReward() is { } reward)
            Fly(reward).Forget();
        else
        {
            var text = _isPurchased ? "battlepass.chest.filling" : "battlepass.chest.locked";
            _tooltips.Show(
                TooltipModel.CreateTextTooltip(
                    new TooltipParameters(this, TooltipPosition.Above) { MaxWidth = 800 },
                    text
                )
            );
        }
    }

    Task Fly(Reward reward)
    {
        _flyer.Show(reward.Packs.FirstOrDefault());
        return _loop.Play(
            FlySeconds,
            t =>
            {
                _flyer.Object.Position = new(0, FlyHeight * t, 0);
                _flyer.Alpha = Math.Min(1, 4 * (1 - t));
            },
            Ease.OutCubic,
            Object.DestroyToken
        );
    }

    void OnInfoClick() => _windows.Show(new FeatureWindowModel(_pass, _pass.Visual.ChestInfo.ToString()));
}
