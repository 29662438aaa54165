namespace Game.Economy.Offers;

/// <summary>The admin panel's section "Offers".</summary>
static class OfferCheats
{
    public const string Source = "Admin";

    public static CheatList Build(OfferManager offers)
    {
        var names = offers.Controllers.Select(controller => controller.Config.Name).ToList();
        var items = new CheatItem.Container();
        var chosen = Choose(names.FirstOrDefault() ?? "");
        return new("Offers", 1400, new CheatItem.Dropdown(names, chosen, Choose), items);

        string Choose(string name)
        {
            var controller = offers.Controllers.FirstOrDefault(other => other.Config.Name == name);
            items.Update(controller == null ? [] : [.. ItemsOf(controller, () => Choose(name))]);
            return name;
        }
    }

    static IEnumerable<CheatItem> ItemsOf(OfferController controller, Action refresh)
    {
        foreach (var item in controller.Model?.Cheats ?? [])
            yield return item;
        yield return controller.Model == null
            ? CheatItem.Button.Do("Produce", () => Run(() => controller.Produce(Source)))
            : CheatItem.Button.Do("Cleanup", () => Run(controller.Cleanup));

        var config = controller.Config;
        yield return new CheatItem.GroupH(
            CheatItem.Button.Do("Timing", config.SerializeTiming),
            CheatItem.Button.Do("Settings", config.SerializeSettings),
            CheatItem.Button.Do("Balance", config.SerializeBalance),
            CheatItem.Button.Do("Visual", config.SerializeVisual)
        ).SetTitle("Copy as a parameter");

        void Run(Action action)
        {
            action();
            refresh();
        }
    }
}
