using Engine.Graphics;
using Engine.Testing;
using Game.Services.Consent;
using Game.Services.Social;

namespace Game.Services.Tests;

/// <summary>Helpers for the tests that run the app services in the whole game.</summary>
static class ServiceGame
{
    public static bool Shows(this HeadlessHost host, string key) =>
        host.FindAll<Label>().Exists(label => label.Key == key);

    public static void Signal(this HeadlessHost host, string type) =>
        host.Get<EventDispatcher>().Dispatch(new SignalEvent(type));

    /// <summary>Returns a list that receives each of these signals from now on.</summary>
    public static List<string> Listen(this HeadlessHost host)
    {
        var listener = new Listener();
        host.Services.Inject(listener);
        return listener.Heard;
    }

    public static IEnumerable<string> Warnings(this HeadlessHost host, string tag) =>
        host.Lines.Where(line => line.StartsWith($"Warning {tag}"));

    /// <summary>Withholds the consent that test players have given by default.</summary>
    public static Installation WithoutConsent(this Installation game)
    {
        game.Device.Settings.Set(DesktopConsentProvider.Key, 0);
        return game;
    }

    /// <summary>Removes the built-in manifest, so that the test platform decides whether there is a network.</summary>
    public static void UseRealNetwork(this DependencyContainer project) =>
        project.Get<ServerConfig>().SetAddress("Kestrane", "");

    /// <summary>Returns the admin control with this label or title in a section.</summary>
    public static CheatItem Control(this HeadlessHost host, string header, string label)
    {
        var lists = host
            .Services.All<ICheatProvider>()
            .SelectMany(provider => provider.Cheats)
            .Where(list => list.Header == header);
        return lists
            .SelectMany(list => list.Cheats)
            .SelectMany(Flatten)
            .Single(item => item.Title == label || (item as CheatItem.Button)?.Label == label);

        static IEnumerable<CheatItem> Flatten(CheatItem item) =>
            item is CheatItem.Group group ? group.Cheats.SelectMany(Flatten) : [item];
    }

    sealed class Listener
    {
        public List<string> Heard { get; } = [];

        [EventHandler(SocialEvent.LOGIN), EventHandler(SocialEvent.LOGOUT)]
        [EventHandler(FacebookEvent.LOGIN), EventHandler(FacebookEvent.LOGOUT)]
        [EventHandler(DeeplinkEventSignal.PROCESSED), EventHandler(ZendeskEventSignal.REQUEST_UPDATE)]
        void Hear(string type) => Heard.Add(type);
    }
}
