using System.Numerics;
using Engine.Graphics;
using Game.Competitions.Leaderboards;
using Game.Identity;
using Game.Meta.LiveOps;

namespace Game.Competitions.Leagues;

/// <summary>The podium of the first three places. The steps of missing leaders are hidden.</summary>
sealed class LeaderboardLeaderView : Element
{
    public const int Places = 3;
    public const float Height = 470;

    public LeaderboardLeaderView()
    {
        foreach (var (view, x) in Leaders.Zip([0, -296, 296]))
        {
            view.Place = Place.At(0.5f, 0, 290, Height, x);
            Add(view);
        }
    }

    public IReadOnlyList<LeaderboardLeagueLeaderView> Leaders { get; } = [new(1), new(2), new(3)];

    public void Initialize(ILeaderboardOwner owner, string board) =>
        Show(LeaderboardUser.Of(owner, board).Select(entry => entry.User).Take(Places));

    public void Show(IEnumerable<LeaderboardUser> users)
    {
        var shown = users.ToList();
        foreach (var (index, view) in Leaders.Index())
            view.Show(shown.Find(user => user.Place == index + 1));
    }
}

/// <summary>One step of the podium.</summary>
sealed class LeaderboardLeagueLeaderView : LeaderboardUserViewBase
{
    const float SwitchSeconds = 0.3f,
        AvatarSide = 156;

    readonly Element _figure;
    readonly Badge _you = new("leagues.you", Theme.Go) { Place = Place.At(0.5f, 0, y: -30) };

    public LeaderboardLeagueLeaderView(int place)
    {
        var metal = LadderArt.Metal(place);
        Sprite podium = LadderArt.Podium(place);
        var top = podium.Size.Y;
        Avatar = new AvatarView(AvatarSide);
        Nickname = new()
        {
            Style = new(42, true),
            MaxLines = 1,
            Place = Place.At(0.5f, 1, 250, 56, 0, -50),
        };
        Nickname.Ink = new(Color.White, metal.Outline.ToColor());
        ScoreLabel = new() { Place = Place.At(0.5f, 1, 220, 54, 0, -102) };
        PlaceLabel = new(useNumberGroups: false);
        var chest = place switch
        {
            1 => ChestKind.Red,
            2 => ChestKind.Azure,
            _ => ChestKind.Wood,
        };
        RewardIcon = new(RewardChestView.SpriteOf(chest)) { Place = Place.At(0.5f, 0, 104, 96, 98, top - 18) };

        _figure = new() { Place = Place.At(0.5f, 0, AvatarSide, AvatarSide, 0, top - 6) };
        _figure.Add([Avatar, _you]);
        if (place == 1)
            _figure.Add(new Picture(PrizeArt.Crown) { Place = Place.At(0.5f, 1, 126, 98, 0, 84) });
        var step = new Slice(ink: new(metal.Outline.ToColor())) { Place = Place.At(0.5f, 0, 290, top) };
        step.Add([new Picture(podium), Nickname, ScoreLabel]);
        Add([
            step,
            _figure,
            new PlaceMedal(PlaceLabel) { Place = Place.At(0.5f, 0, 66, 66, -92, top - 8) },
            RewardIcon,
        ]);
    }

    public void Show(LeaderboardUser? user)
    {
        Object.IsActiveSelf = user != null;
        if (user != null)
            Initialize(user);
    }

    public override void Initialize(LeaderboardItem item)
    {
        base.Initialize(item);
        _you.Object.IsActiveSelf = Model.IsPlayer;
        Scale(1);
    }

    /// <summary>Lets the leader sink into the step, and the one who takes the place spring out of it.</summary>
    public async Task SwitchUser(LeaderboardUser user, CancellationToken ct)
    {
        var loop = Object.Scene!.Loop;
        await loop.Play(SwitchSeconds, t => Scale(1 - t), Ease.InQuad, ct);
        Show(user);
        await loop.Play(SwitchSeconds, Scale, Ease.OutBack, ct);
    }

    void Scale(float size) => _figure.Object.Scale = new(new Vector2(size), 1);
}
