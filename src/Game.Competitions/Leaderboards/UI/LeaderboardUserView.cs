using System.Numerics;
using Engine.Graphics;
using Game.Identity;

namespace Game.Competitions.Leaderboards;

/// <summary>The view of one entry. A list reuses it for other entries of the same class.</summary>
public abstract class LeaderboardItemView : Element
{
    public abstract void Initialize(LeaderboardItem item);
}

/// <summary>Fills the parts of a user's view. A subclass adds those that it wants to show.</summary>
public abstract class LeaderboardUserViewBase : LeaderboardItemView
{
    [Inject]
    protected readonly TooltipController Tooltips = null!;

    [Inject]
    readonly PlayerManager _player = null!;

    public LeaderboardUser Model { get; private set; } = null!;

    protected Label? Nickname { get; init; }
    protected AvatarView? Avatar { get; init; }
    protected BurstAnimator? PlaceLabel { get; init; }
    protected BurstAnimator? ScoreLabel { get; init; }

    /// <summary>Shown while the user's place has a reward, which a click lists.</summary>
    protected RewardButton? RewardIcon
    {
        get;
        init
        {
            field = value;
            field?.Clicked = OnClick;
        }
    }

    public override void Initialize(LeaderboardItem item)
    {
        Model = (LeaderboardUser)item;
        if (Model.IsPlayer && !_player.NicknameSet)
            Nickname?.Set("leagues.you");
        else
            Nickname?.SetLiteral("{0}", Model.Nickname ?? "");
        Avatar?.Show(Model.Avatar, Model.Frame);
        ShowStanding(0);
    }

    /// <summary>Counts to a new place and score.</summary>
    public void Refresh(int place, int score, ILeaderboardReward? reward, float duration)
    {
        Model.Place = place;
        Model.Score = score;
        Model.Reward = reward?.Reward;
        ShowStanding(duration);
    }

    public void OnClick()
    {
        if (Model.Reward is { } reward && RewardIcon != null)
            Tooltips.Show(
                new TooltipModel(new(RewardIcon, TooltipPosition.Above)).AddContent(
                    new RewardTooltipContentInjection(reward)
                )
            );
    }

    void ShowStanding(float duration)
    {
        PlaceLabel?.Animate(Model.Place, duration);
        ScoreLabel?.Animate(Model.Score, duration);
        RewardIcon?.Object.IsActiveSelf = Model.Reward != null;
    }

    protected sealed class RewardButton : Pressable
    {
        public RewardButton(Sprite sprite) => Add(new Picture(sprite));
    }
}

/// <summary>What differs between the rows of two features.</summary>
/// <param name="Row">The material of other users' rows. The player's is always pale gold.</param>
/// <param name="ScoreIcon">The picture beside the score.</param>
public sealed record LeaderboardLook(Tone Row, Sprite ScoreIcon)
{
    public static LeaderboardLook Default { get; } = new(Tone.Of(0x4F44A8), PrizeArt.Cup(Toy.Brass));

    /// <summary>Words a score that is not a plain number.</summary>
    public Func<long, string>? FormatScore { get; init; }

    internal Sprite Slab { get; } = EventArt.Slab(Row);
}

/// <summary>A row with place, avatar, name, reward and score. The first three places have a medal.</summary>
public sealed class LeaderboardUserView : LeaderboardUserViewBase, IDrawn, IGround
{
    public const float Height = 130;

    const float ActiveSeconds = 0.75f,
        ActiveGrowth = 0.04f;

    static readonly Sprite PlayerSlab = EventArt.Slab(LadderArt.PaleGold),
        Gift = IconArt.Gift;

    readonly LeaderboardLook _look;

    public LeaderboardUserView(LeaderboardLook? look = null)
    {
        _look = look ?? LeaderboardLook.Default;
        PlaceLabel = new(useNumberGroups: false);
        Avatar = new(100);
        Nickname = new(TextKind.Value)
        {
            Side = Side.Start,
            MaxLines = 1,
            Grow = 1,
        };
        RewardIcon = new(Gift) { FixedSize = new(84) };
        ScoreIcon = new(_look.ScoreIcon) { FixedSize = new(76) };
        ScoreLabel = _look.FormatScore is { } format
            ? new(new Label(TextKind.Value) { IsLeftToRight = true }, format)
            : new();
        ScoreLabel.FixedSize = new(132, 60);
        var row = new Row { Gap = 18, Place = Place.Fill(24, 0, 20, 9) };
        row.Add([
            new PlaceMedal(PlaceLabel) { FixedSize = new(80) },
            Avatar,
            Nickname,
            RewardIcon,
            ScoreIcon,
            ScoreLabel,
        ]);
        Add(row);
    }

    public Picture ScoreIcon { get; }

    bool IsPlayer => Model is { IsPlayer: true };

    /// <summary>Lifts the row and sets it down again.</summary>
    public Task PlayActive(CancellationToken ct) =>
        Object.Scene!.Loop.Play(
            ActiveSeconds,
            t => Object.Scale = new(new Vector2(1 + ActiveGrowth * MathF.Sin(t * MathF.PI)), 1),
            Ease.Linear,
            ct,
            this
        );

    public Ink InkOn(Theme theme, bool isQuiet) => new(IsPlayer ? Toy.Night.Tint.ToColor() : Color.White);

    public void Draw(Painter painter) => painter.DrawNineSlice(IsPlayer ? PlayerSlab : _look.Slab, Size);

    protected override Vector2 MeasureContent(float width) => new(width, Height);
}
