using System.Numerics;
using Engine.Graphics;
using Game.Items;
using Game.Ports;

namespace Game.Meta.Building;

/// <summary>
/// Starts the next level. It shows the level's number, its difficulty, and the coins it pays with the factor of the coin
/// streak.
/// </summary>
public sealed class PlayButton : Element
{
    public const string PRESENTATION_STATE = "Presentation";

    const float DelayToSwitch = 0.08f,
        AppearSeconds = 0.35f,
        DisappearSeconds = 0.15f,
        SmallScale = 0.86f;

    [Inject]
    readonly IProgressionManager _progression = null!;

    [Inject]
    readonly MetaBuildingManager _building = null!;

    [Inject]
    readonly UITutorialLocker _locker = null!;

    [Inject]
    readonly ItemConfig _items = null!;

    [Inject]
    readonly ICoinStreakManager _coinStreak = null!;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly IGameStateManager _gameStates = null!;

    readonly Button _button;
    readonly Label _level = new() { Style = new(84, true), MaxLines = 1 },
        _extraText =
            new()
            {
                Style = new(36, true),
                MaxLines = 1,
                IsLeftToRight = true,
            };
    readonly Badge _difficulty = new(tone: Toy.Night) { Place = Place.At(0.5f, 0, y: -12) };
    readonly Card _extra = new()
    {
        Padding = new(16, 6),
        Gap = 6,
        Place = Place.At(1, 1, x: 14, y: 22),
        IgnoresPointer = true,
    };
    readonly StateViewContainer _states;

    public PlayButton()
    {
        _extra.Add([new Picture(GameItems.Coins.Sprite, 48), _extraText]);
        Add(_button = new(clicked: OnClick) { IsDefault = true });
        _button.Add([_level, _difficulty, _extra]);
        // Boosters have no counter at home, so they land on the button that leads to their use.
        Object.Add(
            new FlyReaction(GameItems.Wand, GameItems.MoreBelt, GameItems.Storage)
            {
                Animator = FlyReactionBase.AddBounce(_level.Object),
                ReactSfx = new("sounds/land"),
                UseAnchors = true,
            }
        );
        _states = new()
        {
            new StateView<Tone>(tone => _button.Tone = tone)
            {
                [nameof(Difficulty.Hard)] = Theme.Stop,
                [nameof(Difficulty.SuperHard)] = Toy.Lilac,
                [nameof(Difficulty.Bonus)] = Theme.Gold,
                [PRESENTATION_STATE] = Theme.Steel,
                Default = Theme.Go,
            },
            new StateView<string?>(ShowDifficulty)
            {
                [nameof(Difficulty.Hard)] = "meta.play.hard",
                [nameof(Difficulty.SuperHard)] = "meta.play.superhard",
                [nameof(Difficulty.Bonus)] = "meta.play.bonus",
                Default = null,
            },
        };
    }

    /// <summary>The name of the shown level's difficulty, or <see cref="PRESENTATION_STATE"/>.</summary>
    public string State => _states.State;

    public void OnClick()
    {
        if (!_locker.Check() && !_building.IsReadyBuildingProgress(out _))
            _building.Play("meta", "restore_lives_play");
    }

    /// <summary>Starts with the level that was just won, if its blocks are still owed.</summary>
    [Inject]
    void Inject()
    {
        SetState(Math.Max(0, _progression.GlobalLevelID - (_building.HasProgress ? 1 : 0)));
        ChangeLevelAnimation().Forget();
    }

    void SetState(int globalLevelId)
    {
        var difficulty = _progression.GetLevelDifficulty(globalLevelId);
        _states.State = difficulty.ToString();
        _level.Set("meta.play", globalLevelId + 1);
        var coins = _progression.GetLevelReward(difficulty).Reward?.Get<ConsumablePack>(_items.Hard);
        _extra.Object.IsActiveSelf = coins != null;
        if (_coinStreak.GetNextMultiplier(_items.Hard) is > 1 and var factor)
            _extraText.SetLiteral("{0} × {1:0.##}", coins?.Amount ?? 0, factor);
        else
            _extraText.SetLiteral("{0}", coins?.Amount ?? 0);
    }

    void ShowDifficulty(string? key)
    {
        _difficulty.Object.IsActiveSelf = key != null;
        _difficulty.Set(key);
        // Arabic letters reach far below the line.
        _level.Style = new(key == null ? 84 : 72, true);
        _level.Place = Place.Fill(40, 0, 40, key == null ? 16 : 28);
    }

    [EventHandler(MetaBuildingEvent.COMPLETED_SHOW)]
    void SetPresentationState() => _states.State = PRESENTATION_STATE;

    [EventHandler(MetaBuildingEvent.LEVEL_CHANGE), EventHandler(MetaBuildingEvent.RESET_PRESENTATION)]
    async Task ChangeLevelAnimation()
    {
        var level = _progression.GlobalLevelID;
        var ct = Object.DestroyToken;
        if (State is not (nameof(Difficulty.Normal) or PRESENTATION_STATE))
            await Scale(1, SmallScale, DisappearSeconds, Ease.InQuad);
        var appearing = Scale(SmallScale, 1, AppearSeconds, Ease.OutBack);
        await _loop.Delay(DelayToSwitch, ct);
        SetState(level);
        await appearing;

        // During a state switch, only the end would be seen.
        Task Scale(float from, float to, float seconds, Func<float, float> ease) =>
            _loop.Play(
                _gameStates.IsSwitching ? 0 : seconds,
                t => Object.Scale = new(new Vector2(float.Lerp(from, to, t)), 1),
                ease,
                ct
            );
    }
}
