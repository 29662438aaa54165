namespace Editor.Cells;

/// <summary>Opens a source picture as a new level, or adds it to the edited one.</summary>
sealed class PictureBoxConverterWindow : ModalWindow
{
    [Inject]
    readonly LevelUploader _uploader = null!;

    [Inject]
    readonly ILevelEditorLocal _document = null!;

    [Inject]
    readonly EditorLevelsManager _library = null!;

    [Inject]
    readonly LibraryCommands _commands = null!;

    [Inject]
    readonly InfoModalWindow _info = null!;

    [Inject]
    readonly Content _content = null!;

    readonly ToolToggle _createConveyor,
        _createBlocks,
        _rewriteExisting;

    public PictureBoxConverterWindow(ToolRoot root, BottomNavbar tools)
        : base(root, 300)
    {
        SetTitle("Pixel Level Converter");
        _createConveyor = Body.AddToggle("Create Conveyor", false);
        _createBlocks = Body.AddToggle("Create Blocks", false);
        _rewriteExisting = Body.AddToggle("Rewrite Existing", true, OnRewriteChanged);
        Footer.AddButton("Upload Level", () => LoadLevelAsync().Forget(), ButtonStyle.Primary);
        tools.Extras.AddButton("Import picture", Show).Icon = Icons.PixelPicture;
    }

    void OnRewriteChanged(bool rewrites)
    {
        _createConveyor.Value &= rewrites;
        _createConveyor.SetEnabled(rewrites);
    }

    async Task LoadLevelAsync()
    {
        LevelData level;
        try
        {
            var source = await _uploader.LoadSourceLevelJsonAsync("level");
            if (Root.IsDestroyed)
                return;
            level =
                !_rewriteExisting.Value ? _document.GetLevelData()
                : _createConveyor.Value ? LevelConverter.ReadEmptyLevel(_content)
                : new();
            LevelConverter.AppendToLevel(source, level, _createBlocks.Value);
        }
        catch (Exception ex)
            when (ex is InvalidDataException or IOException or UnauthorizedAccessException or OperationCanceledException
            )
        {
            if (!Root.IsDestroyed)
                _info.Show("Can't Load Level", ex.Message);
            return;
        }
        if (_rewriteExisting.Value)
            _commands.Replace(() => Open(level, "{}"));
        else
            Open(level, _document.GetLevelMeta());
    }

    void Open(LevelData level, object meta)
    {
        Hide();
        _library.SetCurrentLevelData(
            _library.CurrentLevel! with
            {
                Data = level,
                Meta = meta,
                HasUnsavedChanges = true,
            }
        );
    }
}
