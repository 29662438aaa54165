namespace Sounds;

/// <summary>How loud and long a sound has to be.</summary>
/// <param name="Loudness">The loudest moment of an effect, or the average of music, in decibels.</param>
sealed record Targets(double Loudness, double MaxSeconds, double MinSeconds = 0)
{
    public const double MaxPeak = -5.5;

    /// <summary>How much an effect may lose on small speakers, which play nothing below 250 Hz.</summary>
    public const double MaxBassLoss = 3;

    /// <summary>Effects that play for every block, coin or counted step, and are therefore the quietest.</summary>
    static readonly Targets Step = new(-22.5, 0.35);

    /// <summary>Effects that answer a click, or play a few times in a row.</summary>
    static readonly Targets Touch = new(-21, 0.5);

    static readonly Targets Other = new(-18.5, 1);

    /// <summary>Effects that celebrate or end something, and are therefore the loudest.</summary>
    static readonly Targets Moment = new(-16, 2.6);

    /// <summary>Music that plays for minutes.</summary>
    static readonly Targets Music = new(-27, double.PositiveInfinity, MinSeconds: 225);

    public static Targets Of(string name) =>
        name.Split('.')[0] switch
        {
            "home" or "level" => Music,
            "streak" => Music with { MinSeconds = 0 },
            "coin" => Step with { MaxSeconds = 0.6 },
            "belt" or "injected" or "extracted" or "land" or "brick" or "ride" or "tick" or "count" or "refused" =>
                Step,
            "button" or "tap" or "open" or "close" or "page" or "fly" or "dig" or "hop" or "climb" => Touch,
            "packed" or "win" or "lose" or "boom" or "reward" or "chest" or "gift" or "built" => Moment,
            "found" or "checkpoint" or "bingo" or "hoard" or "pour" => Moment,
            _ => Other,
        };
}
