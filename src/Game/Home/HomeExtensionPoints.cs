namespace Game.Home;

/// <summary>Bind one in the project to add services that live as long as the home screen.</summary>
public sealed record HomeServices(Action<DependencyContainer> Install);

/// <summary>The places in the tab bar, in reading order.</summary>
public enum HomeTabOrder
{
    Shop,
    Events,
    Home,
    Leagues,
    Collections,
}

/// <summary>Bind one in the project to add a tab to the home screen.</summary>
/// <param name="Create">
/// Creates the button. It receives the element to which the tab may add a <see cref="TabPage"/>, between the home
/// page and the two bars.
/// </param>
public sealed record HomeTab(HomeTabOrder Order, Func<Element, AbstractSwitchButton> Create);
