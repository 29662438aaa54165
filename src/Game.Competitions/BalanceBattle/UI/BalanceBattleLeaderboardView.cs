using Engine.Graphics;
using Game.Competitions.Leaderboards;
using Game.Meta.LiveOps;

namespace Game.Competitions.BalanceBattle;

sealed class TeamboardUser(string userID, LeaderboardUser user) : LeaderboardUser(user)
{
    public string UserID => userID;

    /// <summary>The score at which the row's bar is full.</summary>
    public int TotalScore { get; set; }

    public float Share => TotalScore < 1 ? 0 : (float)Score / TotalScore;
}

/// <summary>One team's members. The rows keep their order while the window is open.</summary>
sealed class BalanceBattleLeaderboardView : Slice
{
    [Inject]
    readonly DependencyContainer _container = null!;

    readonly Column _list = new() { Gap = 0, Align = Align.Stretch };
    readonly List<TeamLeaderboardItemView> _rows = [];
    readonly Tone _tone;
    BalanceBattleModel _owner = null!;

    public BalanceBattleLeaderboardView(string teamID, TextKey title)
    {
        TeamID = teamID;
        _tone = BalanceArt.ToneOf(teamID == BalanceBattleModel.BOARD_PLAYER);
        Sprite = EventArt.Slab(Tone.Of(_tone.Shadow.Mix(EventLook.Balance.Deck, 0.35f)));
        var plate = new Slice(EventArt.Slab(_tone), _tone.Ink) { Place = Place.At(0.5f, 1, 340, 84, 0, 40) };
        plate.Add(
            new Label(title)
            {
                Style = new(38, true),
                MaxLines = 1,
                Place = Place.Fill(20, 0, 20, 9),
            }
        );
        Add([new ScrollArea(_list) { Place = Place.Fill(8, 48, 8, 16) }, plate]);
    }

    public string TeamID { get; }
    public IEnumerable<TeamLeaderboardItemView> Rows => _rows.Where(row => row.Object.IsActiveSelf);

    /// <summary>Shows the members with the scores last seen. Without a leaderboard there are none yet.</summary>
    public void Initialize(BalanceBattleModel owner)
    {
        _owner = owner;
        var total = owner.GetTeamActualScore(TeamID);
        var users = LeaderboardUser.Of(owner, TeamID).ToList();
        while (_rows.Count < users.Count)
        {
            _rows.Add(new(_tone));
            _list.Add(_rows[^1]);
            _container.InjectTree(_rows[^1].Object);
        }
        _rows.ForEach(row => row.Object.IsActiveSelf = false);
        foreach (var (row, (id, user)) in _rows.Zip(users))
        {
            row.Object.IsActiveSelf = true;
            row.Initialize(new TeamboardUser(id, user) { Score = owner.GetUserVisualScore(id), TotalScore = total });
        }
    }

    /// <summary>Moves each row to its current score, as a share of the best member's. Returns the team's total.</summary>
    public int UpdateTeamScoreProgress(float duration)
    {
        if (_owner.Leaderboard?.GetBoard(TeamID) is not { } board)
            return 0;
        if (!Rows.Any())
            Initialize(_owner);
        foreach (var row in Rows)
            row.Refresh(board.GetScore(row.Model.UserID), board.GetTopScore(), duration);
        return board.TotalScore;
    }
}

sealed class TeamLeaderboardItemView : LeaderboardUserViewBase, IDrawn, IGround
{
    static readonly Sprite PlayerSlab = EventArt.Slab(LadderArt.PaleGold);

    readonly DeckBar _bar;

    public TeamLeaderboardItemView(Tone team)
    {
        Place = Place.Top(108);
        Avatar = new(84) { Place = Place.At(0, 0.5f, 84, 84, 12, 4) };
        Nickname = new()
        {
            Style = new(32, true),
            Side = Side.Start,
            MaxLines = 1,
            Place = Place.Fill(112, 10, 130, 54),
        };
        ScoreLabel = new() { Place = Place.At(1, 0.5f, 110, 56, -12, 4) };
        _bar = new(Tone.Of(team.Specular)) { Place = Place.Fill(110, 56, 130, 22) };
        Add([Avatar, Nickname, _bar, ScoreLabel, new Pressable { Clicked = ShowName }]);
    }

    public new TeamboardUser Model => (TeamboardUser)base.Model;

    public override void Initialize(LeaderboardItem item)
    {
        base.Initialize(item);
        _bar.Value = Model.Share;
    }

    public void Refresh(int score, int totalScore, float duration)
    {
        Model.TotalScore = totalScore;
        Refresh(Model.Place, score, null, duration);
        _bar.UpdateValue(Model.Share, duration).Forget();
    }

    public Ink InkOn(Theme theme, bool isQuiet) => new(Model.IsPlayer ? Toy.Night.Tint.ToColor() : Color.White);

    public void Draw(Painter painter)
    {
        if (Model.IsPlayer)
            painter.DrawNineSlice(PlayerSlab, Size);
    }

    void ShowName() =>
        Tooltips.Show(
            TooltipModel.CreateTextTooltip(
                Avatar!.Object,
                LocalizationText.Literal("{0}", Model.Nickname ?? ""),
                TooltipPosition.Above
            )
        );
}
