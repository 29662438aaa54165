namespace Levels.Proofs;

/// <summary>
/// Two ways to win a level, by the ids of the cells to tap: as it is, and with one place fewer on the conveyor, which the game takes from
/// players who win too easily. Each tap waits for the one before it, so that no moment matters.
/// </summary>
sealed record Proof(List<int> Taps, List<int> TapsWithOneLess)
{
    public static Proof Read(string file) => Json.Deserialize<Proof>(File.ReadAllText(file))!;

    public void Write(string file) => File.WriteAllText(file, Json.Serialize(this) + "\n");
}
