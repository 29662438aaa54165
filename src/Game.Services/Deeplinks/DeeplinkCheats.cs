namespace Game.Services.Deeplinks;

/// <summary>Debug controls that generate, copy and execute links.</summary>
sealed class DeeplinkCheats(DeeplinkManager manager, IPlatform platform) : ICheatProvider
{
    readonly CheatItem.Container _field = new();
    string _link = "";

    public int Priority => 0;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            ShowLink(_link);
            var actions = new CheatItem.GroupH(
                CheatItem.Button.Do("Copy", () => platform.Clipboard = _link),
                CheatItem.Button.Do("Execute", () => manager.Process(_link, isCold: false).Forget(), CheatAction.Hide)
            );
            return [new("Deeplink", 0, [_field, actions, .. CreateGenerators()])];
        }
    }

    IEnumerable<CheatItem> CreateGenerators()
    {
        foreach (var type in ReflectionUtils.GetAllTypesOf<IDeeplinkExecutor>())
            if (manager.GetExecutor(type)?.Generate() is { } link)
                yield return CheatItem.Button.Do($"Generate {type.Name.Replace("Executor", "")}", () =>
                {
                    ShowLink(link);
                    platform.Clipboard = link;
                });
    }

    void ShowLink(string link)
    {
        _link = link;
        _field.Update([new CheatItem.Input(link, text =>
            {
                _link = text.Trim();
                return (CheatAction.None, _link);
            })]);
    }
}
