/*
 * Offers a row of buttons that set or unset the server environment, under a title that names the
 * current one. The row comes from a static method, so it can be built from a ServerConfig without
 * a provider.
 */
namespace Game.Services.Admin;

/// <summary>Switches between the production and the staging servers.</summary>
sealed class EnvironmentCheatProvider(ServerConfig servers) : ICheatProvider
{
    public int Priority => int.MaxValue;

    public IEnumerable<CheatList> Cheats => [new("Debug", 0, CreateSwitch(servers))];

    public static CheatItem CreateSwitch(ServerConfig servers)
    {
        var group = new CheatItem.GroupH();
        Add("Production", () => servers.Set(ServerEnvironment.Production, isOverride: true));
        Add("Staging", () => servers.Set(ServerEnvironment.Staging, isOverride: true));
        Add("Unset", servers.Unset);
        ShowEnvironment();
        return group;

        // Combined delegates run in order, so the title is set after the change and names the new
        // environment.
        void Add(string label, Action change) => group.Cheats.Add(CheatItem.Button.Do(label, change + ShowEnvironment));

        void ShowEnvironment() => group.Title = $"!{servers.Environment}";
    }
}
