/*
 * Shows the building blocks that events share in two sample windows, without any running event.
 * Build opens the sample screen through its model, and both its help button and its main button
 * lead on to the hero window. Play waits for the frame, pictures it, then clicks the main button
 * for the second picture.
 */
using Engine.Graphics;
using Engine.Testing;
using Game.Art;
using Game.Items;
using Game.Meta.LiveOps;

namespace Scenes;

public sealed class EventPartsTestScene : TestScene
{
    static readonly EventLook Look = EventLook.Cascades;
    /// <summary>
    /// One prize serves all four stages of the strip, so they differ only in their state.
    /// </summary>
    static readonly Reward Prize = Reward.Of(new ConsumablePack(GameItems.Coins, 300));

    public override string About => "the shared parts of events: the screen, the prize strips and the hero window";

    public override void Install(DependencyContainer services) => new StatesTestScene().Install(services);

    public override void Build(DependencyContainer services) => services.Get<WindowManager>().Show(new ScreenModel());

    public override void Play(HeadlessHost host, Action<string> shoot)
    {
        host.Until(() => host.FindAll<EventFrame>().Count == 1);
        host.Step(240);
        shoot("");
        host.Click("event.continue");
        host.Step(40);
        shoot("-hero");
    }

    /// <summary>
    /// Carries no data: its type alone links a Show call to the window that is declared for it.
    /// HeroModel works the same way.
    /// </summary>
    sealed class ScreenModel : WindowModel;

    sealed class HeroModel : WindowModel;

    sealed class SampleEventScreen : Window<ScreenModel>
    {
        [Inject]
        readonly WindowManager _windows = null!;

        /// <summary>
        /// The bar and the strip are created with the window, so Build can place them in the frame
        /// and OnInitialize can fill the same instances.
        /// </summary>
        readonly LadderBar _bar = new(PrizeArt.Gem(Toy.Mint, 0), new WidgetRewardGiftView())
        {
            Place = Place.At(0.5f, 1),
        };
        readonly StageStrip _strip = new() { Place = Place.Center() };

        protected override UIContainer Build()
        {
            var sky = Toy.Scenery("scene.sky", 700, canvas => EventArt.Sky(canvas, Look, 700, Look.SkyFoot));
            var frame = new EventFrame(Look, TextKey.Literal("Sample Event"), sky, 700, Toy.Azure) { _bar, _strip };
            frame.Stage.Add(
                new IdleFigure(CastArt.Whole(Critter.Frog, Stance.Wave)) { Place = EventFrame.At(540, 520) }
            );
            frame.Header.InfoClicked = ShowHero;
            // The remaining time is constant, so the countdown looks the same in every run.
            frame.Header.Countdown.Start(() => 90_000);
            // Play finds this button by its key, so the two must stay equal.
            frame.Foot.Add(EventFrame.GoButton("event.continue", ShowHero));
            return frame;
        }

        protected override void OnInitialize()
        {
            // Shows each of these four states once, side by side.
            _strip.Show([
                (Prize, StageState.Completed),
                (Prize, StageState.Failed),
                (Prize, StageState.Active),
                (Prize, StageState.Next),
            ]);
            var ladder = Ladder.OfSteps([10, 20, 30]);
            // Sets the bar to 4 before the animation starts from there. Run is not awaited, as
            // this method cannot wait, and the 240 steps in Play give it time.
            _bar.Show(ladder, 4);
            _bar.Run(ladder.GetProgressDelta(4, 42)).Forget();
        }

        void ShowHero() => _windows.Show(new HeroModel());
    }

    sealed class SampleHeroWindow : Window<HeroModel>
    {
        protected override UIContainer Build() =>
            new HeroFrame(
                Look,
                TextKey.Literal("Welcome"),
                PrizeArt.Chest(Toy.Azure, open: true),
                CastArt.Whole(Critter.Frog, Stance.Cheer)
            )
            {
                new Label(TextKey.Literal("Win levels to fill the bowls and open the chest!")),
                new Button("event.continue", Close),
            };
    }
}
