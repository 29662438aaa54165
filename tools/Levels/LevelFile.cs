/*
 * Finds level files in the content folder, reads and writes them, and builds models from their
 * data. A value holds only the path, so each read or version check goes to disk.
 */
using Kernel;
using Kernel.Conveyor;
using Kernel.Level;
using Levels.Proofs;

namespace Levels;

/// <summary>A level file, and its proof beside it.</summary>
readonly record struct LevelFile(string Path)
{
    /// <summary>
    /// Proofs match "*.json" too, so listing levels has to filter them out by this ending:
    /// "007.json" has the proof "007.solution.json".
    /// </summary>
    const string ProofEnding = ".solution.json";

    public static string Folder { get; } = Content.Find().PathOf("levels");

    public static IEnumerable<LevelFile> All => In(SearchOption.TopDirectoryOnly);

    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);
    public string ProofPath => System.IO.Path.ChangeExtension(Path, ProofEnding);

    public static IEnumerable<LevelFile> In(SearchOption folders) =>
        Directory
            .GetFiles(Folder, "*.json", folders)
            .Where(path => !path.EndsWith(ProofEnding))
            .Order()
            .Select(path => new LevelFile(path));

    /// <summary>
    /// Pads to three digits, so 7 gives "007.json" and sorting by path keeps numeric order up to
    /// 999.
    /// </summary>
    public static LevelFile Of(int number) => Of($"{number:000}");

    public static LevelFile Of(string name) => new(System.IO.Path.Combine(Folder, $"{name}.json"));

    public int NextVersion => File.Exists(Path) ? Read().Version + 1 : 1;

    public override string ToString() => Name;

    public LevelData Read() => LevelData.Parse(File.ReadAllText(Path));

    /// <summary>Builds a level's model as the game does.</summary>
    public static LevelModel Build(LevelData data)
    {
        var level = new LevelModel(KernelMechanics.Plan, new ConveyorSegmentsConfig(), new ViewConfig());
        level.SetData(data);
        level.Initialize();
        return level;
    }

    /// <summary>Tidies a level and writes it.</summary>
    public void Write(LevelData level)
    {
        Tidying.Apply(level);
        SafeFile.Write(Path, LevelWriter.ToBytes(level), flushToDisk: false);
    }

    /// <summary>Writes the next version of the level, and its proof.</summary>
    public void Write(LevelData level, Proof proof)
    {
        // Has to come before the level is written, since it reads the version from the file about
        // to be replaced.
        level.Version = NextVersion;
        // Does nothing if the folder exists.
        new FileInfo(Path).Directory!.Create();
        Write(level);
        proof.Write(ProofPath);
    }
}
