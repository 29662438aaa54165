using System.Numerics;
using Engine.Graphics;
using Game.Events.LevelModes;
using Game.Meta.LiveOps;

namespace Game.Events.StepsLimit;

sealed class StepsLimitMainWindowModel(StepsLimitModel stepsLimit) : EventTabWindowModel(stepsLimit.Visual.Main)
{
    public StepsLimitModel StepsLimitModel => stepsLimit;
}

/// <summary>
/// Shows the day's levels as a stair that leads to the gift. The player climbs it for each level won since the last
/// visit. The window closes itself when the day is over.
/// </summary>
sealed class StepsLimitMainWindow : ReplayWindow<StepsLimitMainWindowModel>
{
    const float CardWidth = 740,
        MaxCardHeight = 200,
        Shift = 80,
        Gap = 26,
        StairHeight = 680,
        PrizeTop = 20,
        PrizeHeight = 210,
        Foot = 70;
    const float HopSeconds = 0.55f,
        HopHeight = 70,
        RestSeconds = 0.6f;

    static readonly AudioReference ChangeStepSound = new("sounds/unlock");

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly List<StepsLimitLevelView> _cards = [];
    readonly Element _stair = new();
    readonly PlayerPortrait _player = new(140);
    readonly PlayControl _play = new();
    readonly PackListView _rewards = new();

    StepsLimitModel StepsLimit => Model.StepsLimitModel;
    float Pitch => Math.Min(MaxCardHeight + Gap, StairHeight / _cards.Count);

    protected override UIContainer Build()
    {
        var frame = new EventFrame(StepsArt.Look, "stepslimit.name", StepsArt.Peaks, StepsArt.Seam, StepsArt.Stone);
        frame.Header.InfoClicked = () => StepsLimit.ShowInfoWindow();
        var stairs = new RTLTransform { new Picture(StepsArt.Stairs) };
        stairs.Place = EventFrame.At(700, 440, 480, 406);
        frame.Stage.Add([stairs, new IdleFigure(StepsArt.Host) { Place = EventFrame.At(290, 500, 280, 300) }]);
        var prize = new Slice(EventArt.Basin(StepsArt.Look))
        {
            Place = EventFrame.At(540 + Shift + 60, PrizeTop + PrizeHeight / 2, CardWidth, PrizeHeight),
        };
        _rewards.Place = Place.Fill(250, 10, 20, 10);
        prize.Add([
            new Picture(RewardChestView.SpriteOf(ChestKind.Red)) { Place = Place.At(0, 0.5f, 220, 190, 24, 4) },
            _rewards,
        ]);
        frame.Add([prize, _stair, _player]);
        frame.Foot.Add(_play);
        return frame;
    }

    protected override async Task ShowInitiation(CancellationToken ct)
    {
        var (mode, shown) = (StepsLimit, StepsLimit.Record.VisualLevelIndex);
        _stair.Object.DestroyChildren();
        _cards.Clear();
        for (var i = 0; i < mode.LevelsPerDay; i++)
            _cards.Add(
                new(i, mode.Config.GetLevel(mode.GroupID * mode.LevelsPerDay + i))
                {
                    State = StepsLimitLevelIndexView.StateOf(i, shown),
                }
            );
        foreach (var (i, card) in _cards.Index())
        {
            card.Place = EventFrame.At(CenterOf(i).X, CenterOf(i).Y, CardWidth, Pitch - Gap);
            _stair.Add(card);
        }
        Frame.DeckHeight = PrizeTop + PrizeHeight + Pitch * _cards.Count + Foot;
        _player.Refresh();
        PlacePlayer(CenterOf(shown));
        Frame.Header.Countdown.Start(() => mode.Countdown > 0 ? mode.Countdown : mode.NextDayCountdown);
        await _rewards.Spawn<IPack>([.. mode.Config.Reward.Packs], ct);
        await _play.Initialize(mode, ct);
        await base.ShowInitiation(ct);
    }

    /// <summary>Returns the center of a card on the deck. The index after the last is the gift.</summary>
    Vector2 CenterOf(int index)
    {
        var above = _cards.Count - index;
        var x = 540 + Shift + 60 - Shift * 1.5f * above / _cards.Count;
        return new(
            x,
            above == 0 ? PrizeTop + PrizeHeight / 2 : PrizeTop + PrizeHeight + Gap / 2 + Pitch * (above - 0.5f)
        );
    }

    void PlacePlayer(Vector2 card) => _player.Place = EventFrame.At(card.X - CardWidth / 2 - 94, card.Y, 140, 140);

    protected override async Task Replay(CancellationToken ct)
    {
        var mode = StepsLimit;
        var shown = mode.Record.VisualLevelIndex;
        mode.UpdateVisualLevelIndex();
        if (shown != mode.CurrentGroupLevelIndex)
            await Climb(shown, mode.CurrentGroupLevelIndex, ct);
        await Loop.Until(() => mode.GroupCompleted || mode.Countdown == 0, ct);
        await (mode.GroupCompleted ? mode.GiveReward() : mode.ShowFinishWindow());
        mode.Hide();
    }

    async Task Climb(int from, int to, CancellationToken ct)
    {
        using var blocked = Loop.Input.Block(this);
        for (var i = from; i < Math.Min(to, _cards.Count); i++)
            await _cards[i].UpdateState(StepsLimitLevelViewState.Completed, ct);
        _audio.PlaySound(ChangeStepSound);
        await Loop.Play(HopSeconds, Hop, Ease.InOutQuad, ct);
        if (to < _cards.Count)
            await _cards[to].UpdateState(StepsLimitLevelViewState.Active, ct);
        await Loop.Delay(RestSeconds, ct);

        void Hop(float t) =>
            PlacePlayer(
                Vector2.Lerp(CenterOf(from), CenterOf(to), t) - new Vector2(0, HopHeight * MathF.Sin(t * MathF.PI))
            );
    }
}
