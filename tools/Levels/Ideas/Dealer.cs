using Kernel.Art;
using Levels.Layouts;
using Levels.Making.Ingredients;

namespace Levels.Ideas;

/// <summary>Deals blocks into the containers of a set piece. The blocks that its layout gives stay.</summary>
sealed class Dealer
{
    /// <summary>The letter of each color, by its index in <see cref="BlockColorPalette.All"/>.</summary>
    public const string Letters = "rybspgkwfo";

    const char Open = '?';

    /// <summary>The share of a container's blocks that start in their places, so that the picture shows.</summary>
    const double CorrectShare = 0.33;

    const int LongestRun = 6,
        MaxExchanges = 3,
        LongestExchange = 3;

    /// <summary>The share of blocks in their own color, and that of neighbors in different ones.</summary>
    static readonly Wanted Correct = Wanted.AtLeast(0.3, weight: 90),
        Edges = Wanted.AtMost(0.25, weight: 75);

    readonly Layout _layout;
    readonly string[] _wants;
    readonly string[] _given;
    readonly Dictionary<char, int> _missing;

    public Dealer(Layout layout)
    {
        _layout = layout;
        _wants = [.. layout.Spots.Select(WantedBy)];
        _given =
        [
            .. layout.Spots.Select(spot => spot.Blocks == "" ? new(Open, spot.Size.X * spot.Size.Y) : spot.Blocks),
        ];
        _missing = Letters.ToDictionary(
            letter => letter,
            letter =>
                _wants.Sum(colors => colors.Count(color => color == letter))
                - _given.Sum(blocks => blocks.Count(block => block == letter))
        );
        if (
            _missing.Values.Any(count => count < 0)
            || _missing.Values.Sum() != _given.Sum(blocks => blocks.Count(IsOpen))
        )
            throw new InvalidDataException($"{layout.Name}: the given blocks do not fit the containers");
    }

    /// <summary>Returns the letter of the color that each slot requires.</summary>
    public static string WantedBy(ContainerSpot spot) =>
        spot.Colors != ""
            ? spot.Colors
            : new(spot.Color is { } color ? Letters[color] : SketchContainer.Crate, spot.Size.X * spot.Size.Y);

    /// <summary>Returns the blocks of each container, dealt in runs, or <c>null</c> if one is complete from the start.</summary>
    public string[]? Deal(Random random)
    {
        const int Attempts = 100;
        var holds = (string[])_given.Clone();
        var left = new Dictionary<char, int>(_missing);
        foreach (var index in Enumerable.Range(0, holds.Length).OrderBy(_ => random.Next()))
            holds[index] = Fill(index, left, random);
        // The last containers got what was left, which may be just what they require.
        for (var attempt = 0; attempt < Attempts && !IsSound(holds); attempt++)
            holds = Exchange(holds, random);
        return IsSound(holds) ? holds : null;
    }

    string Fill(int index, Dictionary<char, int> left, Random random)
    {
        var (blocks, wants) = (_given[index].ToCharArray(), _wants[index]);
        var isByColumn = random.Next(2) == 0;
        var width = _layout.Spots[index].Size.X;
        var cells = new Queue<int>(
            Enumerable
                .Range(0, blocks.Length)
                .Where(cell => IsOpen(blocks[cell]))
                .OrderBy(cell => isByColumn ? cell % width : 0)
        );
        for (var correct = (int)(CorrectShare * cells.Count + random.NextDouble()); correct > 0; correct--)
            Put(wants[cells.Peek()], 1);
        while (cells.Count > 0)
            Put(Pick(wants[cells.Peek()]), random.Next(1, LongestRun + 1));
        return new(blocks);

        void Put(char kind, int count)
        {
            for (; count > 0 && left.GetValueOrDefault(kind) > 0 && cells.TryDequeue(out var cell); count--)
            {
                blocks[cell] = kind;
                left[kind]--;
            }
        }

        // The color that the slot requires only if nothing else is left.
        char Pick(char own)
        {
            var others = left.Where(kind => kind.Key != own && kind.Value > 0).ToList();
            if (others.Count == 0)
                return own;
            var ticket = random.Next(others.Sum(kind => kind.Value));
            return others.First(kind => (ticket -= kind.Value) < 0).Key;
        }
    }

    /// <summary>Returns similar blocks, or <c>null</c> if a container would be complete.</summary>
    public string[]? Vary(string[] holds, Random random)
    {
        for (var times = random.Next(1, MaxExchanges + 1); times > 0; times--)
            holds = Exchange(holds, random);
        return IsSound(holds) ? holds : null;
    }

    /// <summary>Exchanges a run of blocks between two containers.</summary>
    string[] Exchange(string[] holds, Random random)
    {
        var containers = Array.ConvertAll(holds, blocks => blocks.ToCharArray());
        var (first, second) = (random.Next(containers.Length), random.Next(containers.Length));
        var (from, to) = (random.Next(containers[first].Length), random.Next(containers[second].Length));
        var length = random.Next(1, LongestExchange + 1);
        length = Math.Min(length, Math.Min(containers[first].Length - from, containers[second].Length - to));
        for (var i = 0; i < length; i++)
            if (IsOpen(_given[first][from + i]) && IsOpen(_given[second][to + i]))
                (containers[first][from + i], containers[second][to + i]) = (
                    containers[second][to + i],
                    containers[first][from + i]
                );
        return Array.ConvertAll(containers, blocks => new string(blocks));
    }

    /// <summary>Scores how well the blocks let the picture show: some in their own color, the others in few groups.</summary>
    public double CostOfLook(string[] holds)
    {
        var (cells, correct, pairs, edges) = (0, 0, 0, 0);
        foreach (var (index, blocks) in holds.Index())
        {
            var width = _layout.Spots[index].Size.X;
            for (var cell = 0; cell < blocks.Length; cell++)
            {
                cells++;
                correct += blocks[cell] == _wants[index][cell] ? 1 : 0;
                if (cell % width > 0)
                    Compare(blocks[cell], blocks[cell - 1]);
                if (cell >= width)
                    Compare(blocks[cell], blocks[cell - width]);
            }
        }
        return Correct.CostOf((double)correct / cells) + Edges.CostOf((double)edges / Math.Max(1, pairs));

        void Compare(char first, char second)
        {
            pairs++;
            edges += first == second ? 0 : 1;
        }
    }

    static bool IsOpen(char block) => block == Open;

    bool IsSound(string[] holds) => holds.Index().All(container => IsSound(container.Index, container.Item));

    /// <summary>Whether the container is incomplete, and none of its springs lies where it belongs.</summary>
    bool IsSound(int index, string blocks)
    {
        var wants = _wants[index];
        var springs = _layout.Spots[index].Features.Where(feature => feature.Ingredient is Springs);
        return blocks != wants && springs.SelectMany(feature => feature.Cells).All(cell => blocks[cell] != wants[cell]);
    }
}
