using Engine.Graphics;

namespace Game.Competitions.Battlepass;

/// <summary>A claimed reward that rises from its place and fades.</summary>
sealed class BattlepassFlyRewardView : Element
{
    const float Seconds = 0.9f;

    [Inject]
    readonly Loop _loop = null!;

    readonly PackDisplay _reward;
    readonly float _height;

    public BattlepassFlyRewardView(float iconSize, float textSize, float height)
    {
        _height = height;
        _reward = new(iconSize, textSize) { ShowsHeaps = true };
        IgnoresPointer = true;
        Alpha = 0;
        Add(_reward);
    }

    public void Hide()
    {
        _loop.Tweens.Kill(this);
        Alpha = 0;
    }

    public Task Show(IPack pack)
    {
        _reward.Show(pack);
        return _loop.Play(
            Seconds,
            t =>
            {
                _reward.Object.Position = new(0, _height * t, 0);
                Alpha = Math.Min(1, 4 * (1 - t));
            },
            Ease.OutCubic,
            Object.DestroyToken,
            this
        );
    }
}
