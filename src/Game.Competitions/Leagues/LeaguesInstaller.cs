using Game.Items;

namespace Game.Competitions.Leagues;

static class LeaguesInstaller
{
    public static readonly Item Points = GameItems.Create(
        "5b0e7c1d9a3f4e628c47d1f0a6b92e35",
        "League points",
        PrizeArt.Cup(Toy.Brass)
    );

    public static void Install(Container project)
    {
        project.AddItems([Points]);
        project.Bind<LeaguesManager>();
        project.Bind<LeaguesTabExperienceSettings>();
        project.Bind(new HomeTab(HomeTabOrder.Leagues, _ => new LeaguesSwitchButton()));
    }
}

public sealed class LeaguesTabConfig : RemoteConfig<LeaguesTabConfig>
{
    public bool Visible { get; init; } = true;
}

public sealed class LeaguesTabExperienceKey : IExperienceKey<LeaguesTabConfig>
{
    public const string KEY = "leagues_tab";

    public static readonly LeaguesTabExperienceKey Instance = new();

    public string ID => KEY;
    public LeaguesTabConfig DefaultValue { get; } = new();
}

[JsonPolymorph]
public sealed class LeaguesTabExperienceConfig(LeaguesTabConfig config) : ExperienceOverride<LeaguesTabConfig>(config)
{
    public override string ID => LeaguesTabExperienceKey.KEY;

    public override bool TryGet<T>(IExperienceKey<T> key, out T? value)
        where T : default => TryResolve(LeaguesTabExperienceKey.Instance, Config, key, out value);
}

sealed class LeaguesTabExperienceSettings(IExperienceResolver resolver)
    : ExperienceSettings<LeaguesTabConfig>(resolver, LeaguesTabExperienceKey.Instance)
{
    public LeaguesTabConfig Config => Value!;
}
