/*
 * Drives the admin panel through a headless game, as a user would with F1, clicks and keys, and
 * also by calling its buttons directly. A new instance of the class per test launches one player
 * with a Provider bound into the project, so a test chooses the panel's content by filling that
 * provider's items before it opens the panel. Launching does not wait for the start to finish,
 * which lets some tests act during the start; the others go through Open. Results are read from
 * the controls, the game's services and the tab headers that the provider records.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Quit;
using Game.Services.Admin;
using Xunit;

namespace Game.Services.Tests.Admin;

public sealed class AdminPanelTests : IDisposable
{
    /// <summary>
    /// Bound as an instance, so items that a test adds after the launch still reach the panel.
    /// </summary>
    readonly Provider _provider = new();
    readonly Player _player;

    public AdminPanelTests() => _player = Player.Launch(project => project.Bind(_provider));

    HeadlessHost Host => _player.Host;
    bool IsOpen => Host.Get<AdminPanel>().IsOpen;

    public void Dispose() => _player.Dispose();

    [Fact]
    public void The_panel_works_while_input_is_blocked_and_survives_the_start()
    {
        var clicks = 0;
        _provider.Items.Add(Button("Count", () => clicks++));
        // Eight steps are enough to have something to press F1 on, yet few enough that the game is
        // still starting; the next assert guards that assumption.
        Host.Step(8);
        Assert.NotEqual(typeof(Core.CoreState), Host.Get<IGameStateHolder>().CurrState);
        using (Host.Loop.Input.Block())
        {
            Host.Press(Key.F1);
            Host.Click("Count", frames: 1);
        }
        // F1 is not pressed again after this wait, so the second click counts only if the panel
        // outlived the start. One click under the block plus this one makes 2.
        _player.WaitForStart();
        Host.Click("Count");
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void The_panel_opens_without_errors_in_every_frame_of_the_start()
    {
        var panel = Host.Get<AdminPanel>();
        // The condition doubles as the test body: every poll closes and reopens the panel, so it
        // is built in each intermediate state until the core state is reached. The last poll
        // leaves it open for the assert.
        Host.Until(() =>
        {
            panel.Hide();
            panel.Show();
            return Host.Get<IGameStateHolder>().CurrState == typeof(Core.CoreState);
        });
        Assert.Contains(Host.FindAll<Label>(), label => label.Words == "Items");
    }

    [Fact]
    public void Escape_closes_the_info_then_the_panel_and_leaves_the_window_below()
    {
        _player.WaitForStart();
        Host.Get<WindowManager>().Show(new QuitWindowModel("test"));
        _player.WaitForWindow();
        // 5000 lines must end up in 10 to 60 labels, so the info view may not create one label per
        // line.
        var lines = string.Join('\n', Enumerable.Range(0, 5000).Select(number => $"line{number}"));
        Host.Get<EventDispatcher>().Dispatch(new CheatEvent(CheatEvent.SHOW_INFO, lines));
        Host.Step();
        Assert.InRange(Host.FindAll<Label>().Count(label => label.Words.StartsWith("line")), 10, 60);

        // The first Escape is used up by the info, and the panel is still open afterwards. The
        // second closes the panel but must not reach the quit window that was opened before it.
        Host.Press(Key.Escape);
        Assert.True(IsOpen);
        Host.Press(Key.Escape);
        Host.Step(30);
        Assert.False(IsOpen);
        Assert.Single(Host.FindAll<QuitWindow>());
    }

    [Fact]
    public void Controls_pass_their_input_and_show_the_result()
    {
        // Each handler's return value becomes the control's new value, so the handlers alter or
        // refuse the input to make that visible.
        var choice = new CheatItem.Dropdown(["one", "two"], "one", chosen => chosen);
        var input = new CheatItem.Input("", text => (CheatAction.None, text.ToUpperInvariant()));
        // One step down from 1 gives 1 - 0.75 = 0.25, which the handler raises to 0.5.
        var number = new CheatItem.IncrementFloat(1, value => Math.Max(0.5f, value), 0.75f);
        // The handler answers false to every change, so the toggle has to fall back to off after
        // the click.
        var box = new CheatItem.Checkbox("Refused", false, _ => false);
        var container = new CheatItem.Container();
        _provider.Items.AddRange([choice, input, number, box, container]);
        Open();

        Host.Click("one");
        Host.Click("two");
        Host.Click(Host.Find<TextField>());
        Host.Type("abc");
        Host.Press(Key.Enter);
        Host.Click("-0.75");
        Host.Click(Host.Find<Toggle>());
        // The container was empty when the panel opened. Its new button gets a step to appear
        // before it is clicked, and its Hide result closes the panel.
        container.Update([new CheatItem.Button("Late", () => CheatAction.Hide)]);
        Assert.Equal(("two", "ABC", 0.5f), (choice.Value, Host.Find<TextField>().Value, number.Value));
        Assert.False(Host.Find<Toggle>().IsOn);

        Host.Step();
        Host.Click("Late");
        Assert.False(IsOpen);
        // A closed panel must let go of its items, since they belong to the provider and outlive
        // the view.
        Assert.Null(number.OnValueChange);
    }

    [Fact]
    public void A_failing_control_is_logged_and_the_panel_stays()
    {
        _provider.Items.Add(Button("Fail", () => throw new InvalidOperationException("broken")));
        Open();

        // Announced before the click because the error is logged during it. The text joins the
        // button's label and the exception's message.
        Host.Expect("[Admin] Fail: broken");
        Host.Click("Fail");
        Assert.True(IsOpen);
    }

    [Fact]
    public void Lists_with_one_header_share_a_tab_and_are_read_at_each_opening()
    {
        Open();
        Assert.Single(Host.FindAll<AdminButton>(), button => button.Key == "General");
        Host.Find<AdminButton>(button => button.Key == "General").Press();
        Host.Step();
        // The provider hears of tabs that are not its own, too: first its own, which the panel
        // opens with, then the pressed one. Headers keep the leading "!" that the button keys
        // lack.
        Assert.Equal(["!Test", "!General"], _provider.OpenedTabs);
        Host.Find<AdminButton>(button => button.Key == "1 hour").Press();
        Assert.Equal(3600, TimeMachine.Timelapse);

        // The first F1 closes the panel and the second opens it; the text is added in between, so
        // it shows up only if the lists are read again.
        Host.Press(Key.F1);
        _provider.Items.Add(new CheatItem.Text("added"));
        Host.Press(Key.F1);
        Host.Click("Test");
        Host.Find<Label>(label => label.Words == "added");
    }

    [Fact]
    public void Every_tab_opens_and_coins_can_be_granted()
    {
        Open();
        var coins = Host.Get<ItemManager>().CountOf(Items.GameItems.Coins);
        // Sections are collected from the same providers as the panel's, so a new provider's tab
        // is covered without a change here. An error while any tab is built would surface in the
        // step after its press.
        foreach (var section in CheatSections.Collect(_player.Get<DependencyContainer>().All<ICheatProvider>()))
            Press(section.Header.TrimStart('!'));

        Press("Items");
        // The item chosen by this step must be the coins, as the count below expects exactly 5
        // more of them.
        Host.Find<AdminButton>(button => button.Sign == Sign.Next).Press();
        Press(nameof(ItemProvider));
        Press("+5");
        Assert.Equal(coins + 5, Host.Get<ItemManager>().CountOf(Items.GameItems.Coins));

        // Buttons may be scrolled out of the pointer's reach.
        void Press(string text)
        {
            Host.Find<AdminButton>(button => button.Key == text).Press();
            Host.Step();
        }
    }

    [Fact]
    public void The_language_module_steps_to_the_next_language()
    {
        Open();
        Host.Click("Tools");
        // The button is labelled with the current language, and a click moves from EN to RU.
        Host.Click("EN");
        Assert.Equal(Locale.RU, Host.Get<ILocalizationManager>().Locale);
    }

    /// <summary>
    /// Wraps a plain action as a cheat that returns None, so the panel stays open after the click.
    /// </summary>
    static CheatItem.Button Button(string label, Action action) => new(label, () =>
        {
            action();
            return CheatAction.None;
        });

    /// <summary>
    /// F1 toggles the panel, so a second call in one test would close it.
    /// </summary>
    void Open()
    {
        _player.WaitForStart();
        Host.Press(Key.F1);
    }

    sealed class Provider : ICheatProvider, ICheatTabOpenListener
    {
        public List<CheatItem> Items { get; } = [];
        public List<string> OpenedTabs { get; } = [];
        public int Priority => 0;
        /// <summary>
        /// Each read builds a new list with a copy of the items. An item added while the panel is
        /// open therefore shows up at the next read, not at once.
        /// </summary>
        public IEnumerable<CheatList> Cheats => [new("!Test", int.MaxValue, [.. Items])];

        public void OnCheatTabOpened(string tabHeader) => OpenedTabs.Add(tabHeader);
    }
}
