namespace Game.Home;

public enum MetaStartOrder
{
    Building,
    DailyReward,
    DailyQuests,
}

/// <summary>A service that is awaited on each entry to the home screen, before the HUD is shown.</summary>
public interface IMetaStartStep
{
    MetaStartOrder StartOrder { get; }

    Task Initialize();
}

/// <summary>The feature in the middle of the home screen, which starts before all others.</summary>
public interface IMetaManager : IMetaStartStep, IDisposable
{
    MetaStartOrder IMetaStartStep.StartOrder => MetaStartOrder.Building;
}
