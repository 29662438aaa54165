namespace Game.Meta.Building;

/// <summary>The grid files of the stages. In admin builds, those saved by the grid builder come first.</summary>
sealed class StageFiles(Content content, IPlatform platform)
{
    const string Folder = "stages";

    /// <exception cref="InvalidDataException">The file is missing, damaged or empty. The message names it.</exception>
    public GridData Load(string name) => ContentExtensions.ReadConfig(PathOf(name), text =>
        {
            var grid = GridData.Parse(text);
            // An empty stage would be complete at once, and pay on every visit.
            return grid.Elements.Count > 0 ? grid : throw new InvalidDataException("\"elements\" is empty");
        });

    /// <returns>The path of the file.</returns>
    public string Save(string name, GridData grid)
    {
        var path = DraftPath(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, grid.ToJson());
        return path;
    }

    string PathOf(string name) =>
        Constants.Admin && File.Exists(DraftPath(name)) ? DraftPath(name) : content.PathOf($"{Folder}/{name}.json");

    string DraftPath(string name) => new SaveFolder(platform).Resolve($"{Folder}/{name}.json");
}
