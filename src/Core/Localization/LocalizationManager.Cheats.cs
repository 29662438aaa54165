namespace Core.Localization;

/// <summary>Admin controls that switch the language and show keys instead of texts.</summary>
public sealed partial class LocalizationManager : ICheatProvider
{
    public int Priority => 3;

    public IEnumerable<CheatList> Cheats
    {
        get
        {
            if (catalog.Configs.Count == 0)
            {
                yield return new CheatList("!General", 0);
                yield break;
            }
            var group = new CheatItem.GroupH();
            foreach (var data in catalog.Configs[0].Localizations)
                group.Cheats.Add(Button(data.Locale.ToString(), () => Apply(data.Locale, group)));
            group.Cheats.Add(Button("X", () => Unset(group)));
            group.Cheats.Add(new CheatItem.Button("K", DebugLocales));
            yield return new CheatList("!General", 0, group.SetTitle(Title));
        }
    }

    string Title => $"!{Locale}";

    static CheatItem.Button Button(string label, Func<Task> action) => new(label, () =>
        {
            action().Forget();
            return CheatAction.None;
        });

    async Task Apply(Locale locale, CheatItem group)
    {
        if (locale == Locale)
            return;
        Constants.DebugLocales = false;
        await Set(locale);
        group.Title = Title;
    }

    async Task Unset(CheatItem group)
    {
        await Unset();
        group.Title = Title;
    }

    CheatAction DebugLocales()
    {
        Constants.DebugLocales = !Constants.DebugLocales;
        Refresh();
        return CheatAction.Hide;
    }
}
