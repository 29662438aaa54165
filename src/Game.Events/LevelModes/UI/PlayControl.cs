using Engine.Graphics;
using Game.Adverts;
using Game.Items;
using Game.Meta.LiveOps;
using Timer = Core.UI.Timer;

namespace Game.Events.LevelModes;

/// <summary>The foot of a day mode's main window: a free try, the paid ones during the wait, or none.</summary>
sealed class PlayControl : Element
{
    public const string Play = "Play",
        Replay = "Replay",
        Over = "Disabled";

    readonly StateViewContainer _states;
    readonly PriceButton _forCoins;
    readonly AdvertPlacementView _forAd;
    readonly Timer _wait = new() { Style = new(34, true) };
    DayModeModel? _mode;

    public PlayControl()
    {
        FixedSize = new(1000, EventFrame.FootHeight);
        var play = EventFrame.GoButton("levelmodes.play", () => _mode!.PlayLevel());
        play.Place = Place.Center(560, 146);
        _forCoins = new("levelmodes.replay", () => _mode!.PlayLevelForCoins()) { FixedSize = new(540, 126) };
        _forAd = new("core.lose.advert", () => _mode!.PlayLevelForAd()) { FixedSize = new(380, 126) };
        var wait = new Row { Gap = 12, Pack = Align.Center };
        wait.Add([new Label("levelmodes.wait") { Style = new(34, true), MaxLines = 1 }, _wait]);
        var buttons = new Row { Gap = 24, Pack = Align.Center };
        buttons.Add([_forCoins, _forAd]);
        var replay = new Column
        {
            Gap = 6,
            Pack = Align.Center,
            Align = Align.Stretch,
            Place = Place.Fill(0, 0, 0, 10),
        };
        replay.Add([wait, buttons]);
        var over = new Label("levelmodes.over", TextKind.Value) { Place = Place.Fill(40, 20, 40, 40) };
        Add([play, replay, over]);
        _states =
        [
            new StateViewActivity(play, Play),
            new StateViewActivity(replay, Replay),
            new StateViewActivity(over, Over),
        ];
    }

    public string? State => _states.State;

    public Task Initialize(DayModeModel mode, CancellationToken ct)
    {
        _mode = mode;
        _wait.Countdown(() => mode.RestartCountdown, CountdownChip.Format);
        Show(StateOf(mode));
        return _forCoins.Price.Initialize(mode.RestartLevelPrice, ct);
    }

    protected override void Update(float dt)
    {
        if (_mode != null && StateOf(_mode) != State)
            Show(StateOf(_mode));
    }

    static string StateOf(DayModeModel mode) =>
        !mode.CanPlay ? Over
        : mode.RestartCountdown > 0 ? Replay
        : Play;

    void Show(string state)
    {
        _states.State = state;
        if (state != Replay)
            return;
        _forAd.Initialize(_mode!.RestartPlacement);
        _forAd.Display();
    }
}
