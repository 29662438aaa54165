using System.Numerics;
using Engine.Graphics;
using Game.Art;
using Game.Meta.LiveOps;

namespace Game.Competitions.BalanceBattle;

/// <summary>The scales. The beam follows the share of the player's team, and each pan fills with its team's cubes.</summary>
sealed class BalanceBattleTeamScoreUI : Element
{
    /// <summary>The beam's angle when the player's team has all points; with none it is the opposite.</summary>
    public const float MaxAngle = 22;

    const float ArrowMaxTilt = 50,
        BeamDelay = 0.3f,
        PivotY = 446;

    /// <summary>The scores from which a further group of cubes drops, in percent of the rival bots' minimum.</summary>
    static readonly int[] PercentThresholds = [30, 70, 120];

    [Inject]
    readonly Loop _loop = null!;

    readonly Picture _beam = new(BalanceArt.Beam) { Place = EventFrame.At(540, PivotY) },
        _arrow = new(BalanceArt.Arrow) { Place = EventFrame.At(540, PivotY) };
    CancellationTokenSource _motion = new();
    int[] _thresholds = [];
    int _teamA,
        _teamB;

    public BalanceBattleTeamScoreUI()
    {
        IgnoresPointer = true;
        CubesA.Place = CubesB.Place = EventFrame.At(540, PivotY + 190, 340, 380);
        Add([
            new Picture(BalanceArt.Stand) { Place = EventFrame.At(540, PivotY + 200) },
            CubesA,
            CubesB,
            _beam,
            _arrow,
        ]);
        UpdateStaticRotation(0);
    }

    public BalanceBattleTeamCubesUI CubesA { get; } = new(isOurs: true);
    public BalanceBattleTeamCubesUI CubesB { get; } = new(isOurs: false);

    /// <summary>The beam's angle in degrees. It is positive while the player's pan hangs lower.</summary>
    public float Angle { get; private set; }

    /// <summary>Empties and levels the scales, and takes the scores that <see cref="SetScores"/> will show.</summary>
    public void Prepare(int botScore, int scoreA, int scoreB)
    {
        _motion.Cancel();
        CubesA.DeactivateAll();
        CubesB.DeactivateAll();
        UpdateStaticRotation(0);
        _arrow.Object.Angle = 0;
        _thresholds = [.. PercentThresholds.Select(percent => (int)MathF.Ceiling(botScore * percent / 100f))];
        _teamA = scoreA;
        _teamB = scoreB;
    }

    /// <summary>Counts the scores up over a duration. The beam moves for as long as the cubes drop.</summary>
    public void SetScores(float duration, CancellationToken showing)
    {
        _motion = CancellationTokenSource.CreateLinkedTokenSource(showing);
        var ct = _motion.Token;
        var groupsA = GetGroupCount(_teamA, _teamB);
        var groupsB = GetGroupCount(_teamB, _teamA);
        CubesA.Score.Animate(_teamA, duration);
        CubesB.Score.Animate(_teamB, duration);
        CubesA.ActivateGroupsAsync(groupsA, ct).Forget();
        CubesB.ActivateGroupsAsync(groupsB, ct).Forget();

        var seconds = BalanceBattleTeamCubesUI.GetActivationDuration(Math.Max(groupsA, groupsB));
        var lead = _teamA + _teamB > 0 ? Math.Clamp((float)(_teamA - _teamB) / (_teamA + _teamB), -1, 1) : 0;
        _loop.Play(seconds, t => _arrow.Object.Angle = t * lead * ArrowMaxTilt, Ease.OutQuad, ct).Forget();
        TurnBeam(lead * MaxAngle, seconds, ct).Forget();
    }

    /// <summary>Returns the number of cube groups. Far from the other team, the share of all points can raise it.</summary>
    public int GetGroupCount(int teamScore, int opponentScore)
    {
        if (teamScore == 0)
            return 0;
        var own = GetGroupCountByScore(teamScore);
        if (Math.Abs(own - GetGroupCountByScore(opponentScore)) < 2)
            return own;
        var byShare = ((float)teamScore / (teamScore + opponentScore)) switch
        {
            < 0.25f => 1,
            < 0.5f => 2,
            < 0.85f => 3,
            _ => 4,
        };
        return Math.Max(own, byShare);
    }

    // The player's side is left in every language, as it is in the scenery.
    protected override void ArrangeChildren(bool mirror) => base.ArrangeChildren(mirror: false);

    int GetGroupCountByScore(int score) => 1 + _thresholds.Count(threshold => threshold <= score);

    async Task TurnBeam(float angle, float seconds, CancellationToken ct)
    {
        await _loop.DelayUnscaled(BeamDelay, ct);
        await _loop.Play(seconds, t => UpdateStaticRotation(t * angle), Ease.OutBack, ct);
    }

    void UpdateStaticRotation(float angle)
    {
        Angle = _beam.Object.Angle = angle;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        var end = new Vector3(cos, sin, 0) * BalanceArt.Arm;
        CubesA.Object.Position = -end;
        CubesB.Object.Position = end;
    }
}

/// <summary>One pan with its score. Cubes drop onto it in up to four groups, and lift the team's mascot.</summary>
sealed class BalanceBattleTeamCubesUI : Element, IGround
{
    const float ActivationInterval = 0.1f,
        CubeAnimationTime = 0.2f,
        Side = 52,
        Floor = 80,
        DropHeight = 150;

    /// <summary>Each cube's column, counted from the middle, and row, in the order in which they drop.</summary>
    static readonly Vector2[][] Groups =
    [
        [new(0, 0), new(-1, 0), new(1, 0)],
        [new(-2, 0), new(2, 0)],
        [new(-0.5f, 1), new(0.5f, 1), new(-1.5f, 1), new(1.5f, 1)],
        [new(-0.5f, 2), new(0.5f, 2)],
    ];

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    readonly Tone _tone;
    readonly List<(Picture Cube, float Row)> _cubes = [];
    readonly IdleFigure _host;

    public BalanceBattleTeamCubesUI(bool isOurs)
    {
        _tone = BalanceArt.ToneOf(isOurs);
        _host = new(BalanceArt.Host(isOurs, isOurs ? Stance.Cheer : Stance.Wave))
        {
            Place = Place.At(0.5f, 0, 150, 150, 0, Floor - 12),
        };
        Add([new Picture(BalanceArt.Pan(isOurs)), _host]);
        Sprite face = BalanceArt.Cube(isOurs, Side);
        foreach (var cell in Groups.SelectMany(group => group))
        {
            var cube = new Picture(face)
            {
                Place = Place.At(0.5f, 0, Side, Side, cell.X * Side, Floor + cell.Y * (Side - 4)),
            };
            _cubes.Add((cube, cell.Y));
            Add(cube);
        }
        Add(Score);
        DeactivateAll();
    }

    public static AudioReference CubeFallSound { get; } = new("sounds/brick");

    public BurstAnimator Score { get; } = new() { Place = Place.At(0.5f, 0, 200, 56, 0, 2) };
    public int CubeCount => _cubes.Count(entry => entry.Cube.Object.IsActiveSelf);

    public static float GetActivationDuration(int groups) => CubesIn(groups) * ActivationInterval + CubeAnimationTime;

    public Ink InkOn(Theme theme, bool isQuiet) => new(Color.White, _tone.Outline.ToColor());

    public void DeactivateAll()
    {
        foreach (var (cube, _) in _cubes)
            cube.Object.IsActiveSelf = false;
        _host.Object.Position = default;
        Score.Initialize(0);
    }

    public async Task ActivateGroupsAsync(int count, CancellationToken ct)
    {
        var topRow = -1f;
        foreach (var (cube, row) in _cubes.Take(CubesIn(count)))
        {
            _audio.PlayOneShot(CubeFallSound, ct);
            cube.Object.IsActiveSelf = true;
            _loop.Play(CubeAnimationTime, t => Fall(cube, t), Ease.InQuad, ct).Forget();
            if (row > topRow)
                _loop
                    .Play(
                        CubeAnimationTime,
                        t => _host.Object.Position = new(0, (row + t) * (Side - 4), 0),
                        Ease.OutBack,
                        ct,
                        _host
                    )
                    .Forget();
            topRow = row;
            await _loop.Delay(ActivationInterval, ct);
        }
    }

    static int CubesIn(int groups) => Groups.Take(groups).Sum(group => group.Length);

    static void Fall(Picture cube, float t)
    {
        cube.Object.Position = new(0, DropHeight * (1 - t), 0);
        cube.Alpha = Math.Min(1, 0.3f + 3 * t);
    }
}
