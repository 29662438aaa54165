namespace Game.Meta.Building;

sealed class MetaBuildingCheatProvider(
    MetaBuildingManager building,
    MetaBuildingBalanceConfig balance,
    IGameStateGateway gateway,
    IProfileManager profiles,
    WindowManager windows
) : ICheatProvider
{
    public int Priority => 10;

    public IEnumerable<CheatList> Cheats =>
        [
            new(
                "Building Meta",
                0,
                new CheatItem.Text($"Total blocks count {building.StageBlocksCount}"),
                new CheatItem.Button("Present State Ready", PresentStateReadyHandler),
                new CheatItem.IncrementInt(Profile.Cycles, ChangeMetaStage, 1).SetTitle("Stage Cycles"),
                new CheatItem.Button("Reload Meta", ReloadMetaHandler),
                new CheatItem.IncrementInt(20, AddedProgress, 1).SetTitle("Added Progress"),
                new CheatItem.IncrementInt(Profile.BuildingProgress, SetProgress, 1).SetTitle("Set Progress"),
                new CheatItem.Button("Grid Builder", OpenGridBuilder)
            ),
        ];

    MetaBuildingProfile Profile => profiles.Get<MetaBuildingProfile>();

    public CheatAction PresentStateReadyHandler()
    {
        Profile.BuildingProgress = building.StageBlocksCount;
        return ReloadMetaHandler();
    }

    public int ChangeMetaStage(int value)
    {
        var profile = Profile;
        profile.Cycles = value = Math.Max(0, value);
        profile.MainIndex = Math.Min(value, balance.MainStagesCount);
        profile.Loop = value >= balance.MainStagesCount;
        profile.LoopIndex = (value - profile.MainIndex) % Math.Max(1, balance.LoopStagesCount);
        profile.BuildingProgress = 0;
        ReloadMetaHandler();
        return value;
    }

    public CheatAction ReloadMetaHandler()
    {
        gateway.EnterMeta().Forget();
        return CheatAction.Hide;
    }

    public CheatAction OpenGridBuilder()
    {
        windows.Show(new GridBuilderWindowModel(building.GetCurrentStage().GridDataJson));
        return CheatAction.Hide;
    }

    public int AddedProgress(int value)
    {
        building.AddedProgressCheat(value);
        return value;
    }

    public int SetProgress(int value)
    {
        Profile.BuildingProgress = value = Math.Clamp(value, 0, building.StageBlocksCount);
        ReloadMetaHandler();
        return value;
    }
}
