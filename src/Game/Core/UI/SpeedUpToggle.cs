using Engine.Graphics;
using Game.Tutorials.UI;
using Kernel.Session;

namespace Game.Core.UI;

/// <summary>The button that cycles through the game speeds.</summary>
public sealed class SpeedUpToggle : SquareButton
{
    static readonly string[] SPEED_LOCALIZATION_KEYS =
    [
        "core.main.gameplay.speed1",
        "core.main.gameplay.speed",
        "core.main.gameplay.speed3",
    ];

    readonly Badge _speed = new(tone: Theme.Brand)
    {
        Place = new(new(1, 0), new(1, 0), new(0.5f), new(-18, 14), default),
    };
    GameSpeedManager? _manager;

    public SpeedUpToggle()
        : base(Sign.Speed, tone: Theme.Gold)
    {
        Add(_speed);
        Object.Add(new Anchor(SpeedX2TutorialNotice.ANCHOR));
        Clicked = OnSpeedXClicked;
    }

    public void OnSpeedXClicked() => _manager?.ChangeSpeed();

    protected override void Destroyed() => Leave();

    [Inject]
    void Join(GameSpeedManager manager)
    {
        Leave();
        _manager = manager;
        manager.OnGameSpeedChanged += Show;
        Show(manager.SpeedIdx);
    }

    void Leave()
    {
        if (_manager != null)
            _manager.OnGameSpeedChanged -= Show;
    }

    void Show(int index) =>
        _speed.Set(SPEED_LOCALIZATION_KEYS[Math.Clamp(index, 0, SPEED_LOCALIZATION_KEYS.Length - 1)]);
}
