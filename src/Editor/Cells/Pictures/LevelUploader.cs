namespace Editor.Cells;

/// <summary>Lets the designer choose a source file: in the system's dialog, or by its path where there is none.</summary>
sealed class LevelUploader : ModalWindow<TaskCompletionSource<string?>>
{
    readonly IPlatform _platform;
    readonly TextField _path;

    public LevelUploader(ToolRoot root, IPlatform platform, Content content)
        : base(root, 620)
    {
        _platform = platform;
        SetTitle("Source File");
        _path = Body.AddText("Path", content.PathOf("editor/Heart.level"));
        Footer.AddButton("Read File", () => Answer(_path.Value), ButtonStyle.Primary);
    }

    /// <exception cref="OperationCanceledException">No file was chosen.</exception>
    public async Task<string> LoadSourceLevelJsonAsync(string extension)
    {
        string? path;
        try
        {
            path = await _platform.PickFile(extension.Trim().TrimStart('.'));
        }
        catch (PlatformNotSupportedException)
        {
            Show(new TaskCompletionSource<string?>());
            path = await Model.Task;
        }
        return string.IsNullOrWhiteSpace(path)
            ? throw new OperationCanceledException("Source level selection canceled.")
            : File.ReadAllText(path);
    }

    public override void CloseClicked() => Answer(null);

    void Answer(string? path)
    {
        Hide();
        Model.SetResult(path);
    }
}
