namespace Levels.Proofs;

/// <summary>
/// Two solutions of a level, as IDs of the cells to tap: one as it is, and one with a conveyor slot fewer,
/// which the game removes for players who win too easily. Each tap waits for the previous one, so timing is
/// irrelevant.
/// </summary>
sealed record Proof(List<int> Taps, List<int> TapsWithOneLess)
{
    /// <summary>Whether the taps also win the mirror image, which the endless loop shows.</summary>
    public bool HoldsMirrored { get; init; }

    public static Proof Read(string file) =>
        File.Exists(file)
            ? Json.Deserialize<Proof>(File.ReadAllText(file))!
            : throw new InvalidDataException($"{Path.GetFileName(file)} is missing: run \"levels prove\"");

    public void Write(string file) => File.WriteAllText(file, Json.Serialize(this) + "\n");
}
