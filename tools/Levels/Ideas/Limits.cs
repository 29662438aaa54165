using Levels.Making;

namespace Levels.Ideas;

/// <summary>The limits within which a composed level is what its role promises. Those of players are in percent of their games.</summary>
sealed record Limits
{
    /// <summary>How many taps a game should take.</summary>
    public (int Min, int Max) Taps { get; private init; } = (7, 20);

    /// <summary>How often random taps may win.</summary>
    public int Thoughtless { get; private init; } = 25;

    /// <summary>How often careless games may end in silence, as <see cref="Judging.Growth.RateSilence"/> counts them.</summary>
    public int Silence { get; private init; } = 25;

    public static Limits Of(Role role) =>
        role switch
        {
            Role.Rest => new() { Thoughtless = 100 },
            Role.Lesson => new()
            {
                Taps = (3, 20),
                Thoughtless = 50,
                Silence = 100,
            },
            Role.Hard => new() { Taps = (11, 26) },
            _ => new(),
        };
}
