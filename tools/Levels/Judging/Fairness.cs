namespace Levels.Judging;

static class Fairness
{
    const int Sure = 95,
        SureWithBombs = 80;

    /// <summary>Returns how often the thoughtful player must win a new level, in percent. Nobody always beats a clock.</summary>
    public static int MinWins(bool hasBombs) => hasBombs ? SureWithBombs : Sure;
}
