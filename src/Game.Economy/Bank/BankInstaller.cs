namespace Game.Economy.Bank;

static class BankInstaller
{
    public static void Install(DependencyContainer project)
    {
        var path = project.Get<Content>().PathOfConfig<BankSettings>();
        foreach (var config in ContentExtensions.ReadConfig(path, Json.DeserializeContent<List<BankConfig>>))
            project.Bind(new BankSettings(config));
        project.Bind<BankRepository>().Eager();
        project.Bind<BankTracker>().Eager();
        project.Bind<BankProcessorProduct>();
        project.Bind<BankProcessorReward>();
        project.Bind<BankManager>().Eager();
        project.Bind<BankIcons>().Eager();
        project.Bind(new HomeTab(HomeTabOrder.Shop, _ => new BankSwitchButton()));
    }
}
