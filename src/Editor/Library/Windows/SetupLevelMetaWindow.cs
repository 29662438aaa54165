namespace Editor.Library;

/// <summary>Edits the level's meta data. Closing the window stores every field, outside the history.</summary>
sealed class SetupLevelMetaWindow : ModalWindow, IMenuRows
{
    const int HistoryRows = 4;

    readonly LevelModelEditor _editor;
    readonly EventDispatcher _dispatcher;
    readonly NumberField<int> _index,
        _seconds,
        _dailyGeneration,
        _steps,
        _stepsGeneration,
        _pictureGeneration;
    readonly Dropdown _type,
        _stepsSize,
        _pictureSize;
    readonly ToolToggle _returnToMeta,
        _loop;
    readonly Section _daily,
        _stepsLimit,
        _picture;
    readonly ToolList _history;

    public SetupLevelMetaWindow(ToolRoot root, LevelModelEditor editor, EventDispatcher dispatcher)
        : base(root, 340)
    {
        _editor = editor;
        _dispatcher = dispatcher;
        SetTitle("Level Meta");
        _index = Body.AddNumber("LevelIndex", 0);
        _type = Body.AddEnum("Level Type", Difficulty.Normal);
        Body.AddSeparator();
        var flags = Body.AddRow();
        _returnToMeta = flags.AddToggle("Return to Meta", true);
        _loop = flags.AddToggle("Loop", true);
        Body.AddSeparator();
        _daily = new(Body, "Daily Levels");
        _seconds = _daily.AddNumber("Seconds", 0);
        _dailyGeneration = _daily.AddNumber("Generation", 0);
        _stepsLimit = new(Body, "Steps Limit");
        _stepsSize = _stepsLimit.AddEnum("Size", StepsLimitLevelSize.Small);
        _steps = _stepsLimit.AddNumber("Steps", 0);
        _stepsGeneration = _stepsLimit.AddNumber("Generation", 0);
        _picture = new(Body, "Picture Box");
        _pictureSize = _picture.AddEnum("Size", PictureLevelSize.S);
        _pictureGeneration = _picture.AddNumber("Generation", 0);
        Body.AddSeparator();
        _history = new Section(Body, "Change History").Append(
            new ToolList { Place = Place.Top(HistoryRows * ToolArt.RowHeight) }
        );
    }

    public IEnumerable<MenuRow> Rows => [new(MenuKind.Object, 110, "Setup Level Meta", _ => Show())];

    LevelMetaData Meta => _editor.LevelMetaData;

    protected override void BeforeShow()
    {
        _index.Value = Meta.Index;
        _type.Index = (int)Meta.Type;
        _returnToMeta.Value = Meta.ReturnToMeta;
        _loop.Value = Meta.Loop;
        _daily.SetOpen(Meta.DailyLevel.Seconds > 0);
        _seconds.Value = Meta.DailyLevel.Seconds;
        _dailyGeneration.Value = Meta.DailyLevel.Generation;
        _stepsLimit.SetOpen(Meta.StepsLimit.Steps > 0);
        _stepsSize.Index = (int)Meta.StepsLimit.Size;
        _steps.Value = Meta.StepsLimit.Steps;
        _stepsGeneration.Value = Meta.StepsLimit.Generation;
        _picture.SetOpen(_editor.LevelData.PictureBoxes.Count > 0);
        _pictureSize.Index = (int)Meta.PictureGallery.Size;
        _pictureGeneration.Value = Meta.PictureGallery.Generation;
        _history.Items = Meta.History.ConvertAll(static entry => $"{entry.DisplayName} {entry.Time}");
    }

    protected override void BeforeHide()
    {
        Meta.Index = _index.Value;
        Meta.Type = (Difficulty)Math.Max(0, _type.Index);
        Meta.ReturnToMeta = _returnToMeta.Value;
        Meta.Loop = _loop.Value;
        Meta.DailyLevel = new() { Seconds = _seconds.Value, Generation = _dailyGeneration.Value };
        Meta.StepsLimit = new()
        {
            Size = (StepsLimitLevelSize)Math.Max(0, _stepsSize.Index),
            Steps = _steps.Value,
            Generation = _stepsGeneration.Value,
        };
        Meta.PictureGallery = new()
        {
            Size = (PictureLevelSize)Math.Max(0, _pictureSize.Index),
            Generation = _pictureGeneration.Value,
        };
        _dispatcher.Dispatch(new GroupsLevelsEvent(GroupsLevelsEvent.CHANGE_META_OPTIONS));
    }

    /// <summary>Fields that are shown while the toggle above them is on.</summary>
    sealed class Section : Column
    {
        readonly ToolToggle _toggle;

        public Section(Element parent, string name)
        {
            Gap = ToolArt.Gap;
            Align = Align.Stretch;
            Padding = new(28, 0, 0, 0);
            _toggle = parent.AddToggle(name, false, SetOpen);
            parent.Add(this);
            SetOpen(false);
        }

        public void SetOpen(bool isOpen)
        {
            _toggle.Value = isOpen;
            this.SetVisible(isOpen);
        }
    }
}
