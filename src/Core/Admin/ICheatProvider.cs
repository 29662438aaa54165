namespace Core.Admin;

/// <summary>A service that adds controls to the admin panel.</summary>
public interface ICheatProvider
{
    /// <summary>The sections to show. Created on every read, so that they reflect the current state.</summary>
    IEnumerable<CheatList> Cheats { get; }

    int Priority { get; }
}

/// <summary>A cheat provider that loads its values only when its tab is opened.</summary>
public interface ICheatTabOpenListener
{
    void OnCheatTabOpened(string tabHeader);
}

/// <summary>A service that adds a custom view to the admin panel.</summary>
public interface IAdminController
{
    UIModuleInjection GetInjection();
}
