using System.Numerics;
using Engine.Graphics;
using Engine.Testing;
using Xunit;

namespace Core.Tests.UI;

public sealed class ControlTests : IDisposable
{
    readonly UIFixture _ui = new();

    HeadlessHost Host => _ui.Host;

    public void Dispose() => _ui.Dispose();

    [Fact]
    public void A_number_counts_inside_its_text_and_can_be_stopped()
    {
        var label = new Label(TextKey.Literal("Wins: {0}"));
        var number = _ui.Add(new BurstAnimator(label));
        number.Initialize(10);
        number.Animate(110, 1);
        Host.Step(30);
        Assert.Equal(0.5f, number.Remains(), 0.02f);

        number.Stop();
        var stoppedAt = number.Current;
        Host.Step(60);
        Assert.InRange(stoppedAt, 11, 109);
        Assert.Equal(($"Wins: {stoppedAt}", 0), (label.Words, number.Remains()));
    }

    [Fact]
    public void A_number_can_be_shown_as_a_time()
    {
        var label = new Label();
        _ui.Add(new BurstAnimator(label, TimeFormat.timer_mm_ss)).Animate(75, 0);
        Assert.EndsWith("1:15", label.Words);
    }

    [Fact]
    public void A_bar_moves_linearly_and_keeps_values_beyond_its_end()
    {
        var (bar, seen) = (_ui.Add(new ProgressBar()), 0f);
        var moving = bar.UpdateValue(2, 1, onProgress: value => seen = value);
        Host.Step(15);
        Assert.Equal(0.5f, seen, 0.01f);
        Host.Until(moving);
        Assert.Equal(2, bar.Value);
    }

    [Fact]
    public void A_slot_bar_steps_through_its_slots_until_a_new_value_replaces_the_animation()
    {
        var bar = _ui.Add(new SlotProgressBar(5) { Value = 1 });
        var moving = bar.UpdateValue(9, duration: 2);
        Host.Step(45);
        Assert.Equal([true, true, true, false, false], bar.Slots.Select(slot => slot.Filled));
        Host.Until(moving);
        Assert.Equal(5, bar.Value);

        moving = bar.UpdateValue(0, duration: 2);
        bar.Value = 3;
        Host.Until(moving);
        Assert.Equal(3, bar.Slots.Count(slot => slot.Filled));
    }

    [Theory]
    [InlineData(0, 2, false, Align.Start, "0,0 1,0 2,0 0,1 1,1")]
    [InlineData(0, 2, true, Align.Start, "0,0 0,1 1,0 1,1 2,0")]
    [InlineData(2, 0, true, Align.Start, "0,0 0,1 0,2 1,0 1,1")]
    [InlineData(0, 2, false, Align.Center, "0,0 1,0 2,0 0.5,1 1.5,1")]
    [InlineData(0, 2, true, Align.Center, "0,0 0,1 1,0 1,1 2,0.5")]
    public void A_grid_can_have_fixed_rows_and_run_by_columns(
        int columns,
        int rows,
        bool byColumns,
        Align pack,
        string cells
    )
    {
        var grid = _ui.Add(
            new Grid
            {
                Padding = new(0, 0, 780, 0),
                Pack = pack,
                Cell = new(100),
                Gap = Vector2.Zero,
                Columns = columns,
                Rows = rows,
                ByColumns = byColumns,
            }
        );
        grid.Add(Enumerable.Range(0, 5).Select(_ => new Element()));
        Host.Step();
        Assert.Equal(
            cells,
            string.Join(' ', grid.Select(cell => $"{cell.Corner.X / 100},{(1820 - cell.Corner.Y) / 100}"))
        );
    }

    [Theory]
    [InlineData("en", 1)]
    [InlineData("ar", -1)]
    public void A_directed_picture_is_flipped_in_right_to_left_languages(string language, float direction)
    {
        var arrow = new Element();
        _ui.Add(new RTLTransform { arrow });
        Host.Canvas.Language = language;
        Host.Step();
        Assert.Equal(direction, arrow.ToView.M11);
    }

    [Fact]
    public void A_window_keeps_out_of_covered_bands_but_its_veil_does_not()
    {
        _ui.Open(new AlertWindowModel("title"));
        SafeAreaContext.RegisterUnsafeArea("advert", AnchorPosition.BottomCenter, 200);
        var frame = Host.Find<WindowFrame>();
        Assert.Equal((1060, 1920), (frame.Root.GetBounds().Center.Y, frame.Veil.Size.Y));
    }

    [Fact]
    public void A_veil_takes_over_from_the_color_of_the_one_below()
    {
        UIVeil red = _ui.Add(new UIVeil { Color = new(255, 0, 0) }),
            blue = _ui.Add(new UIVeil { Color = new(0, 0, 255), ShowDuration = 1 });
        var veils = Host.Get<UIVeilManager>();
        veils.Show(red, instant: true).Forget();
        veils.Show(blue).Forget();
        Host.Step(30);
        var halfway = Host.Pixels()[5000];
        Assert.InRange(halfway.R, 120, 135);
        Assert.InRange(halfway.B, 120, 135);

        veils.Hide(blue).Forget();
        Assert.Equal(new(255, 0, 0), Host.Pixels()[5000]);
    }

    [Fact]
    public void A_window_with_an_animator_opens_for_as_long_as_its_clip()
    {
        var model = _ui.Windows.Show(new AnimatedModel());
        Host.Step(55);
        Assert.False(model.ShowCompletion.IsDone);
        Host.Until(() => model.ShowCompletion.Succeeded, 15);
    }

    [Fact]
    public void A_component_can_be_shown_without_a_controller()
    {
        var notice = Host.Get<IUIManager>().CreateUI<TextNotice>(UILayer.UI)!;
        Host.Until(notice.Show());
        Assert.Contains(Host.Lines, line => line.EndsWith("Show-> Model is null"));

        var model = new TextNoticeModel("text");
        Host.Until(notice.Initialize(model));
        notice.Show().Forget();
        Assert.True(notice.IsActive);
        Host.Until(notice.Hide());
        Assert.True(model.HideCompletion.Succeeded);
    }

    [Fact]
    public void Classes_with_the_same_name_in_two_features_are_told_apart()
    {
        _ui.Open(new Shop.OfferModel());
        _ui.Open(new Quests.OfferModel());
        Assert.Single(Host.FindAll<Shop.OfferWindow>());
        Assert.Single(Host.FindAll<Quests.OfferWindow>());
        Assert.Equal(
            typeof(Quests.OfferWindow).FullName,
            UITemplates.Resolve("OfferWindow", typeof(Quests.OfferModel))
        );
    }

    sealed class AnimatedModel : WindowModel;

    sealed class AnimatedWindow : Window<AnimatedModel>
    {
        protected override UIContainer Build()
        {
            var frame = new UIContainer(new Panel());
            var animator = frame
                .Object.Add(new StateAnimator())
                .With(new AnimatorState("closed", 0, _ => { }))
                .With(new AnimatorState("opening", 1, t => frame.Root.Alpha = t))
                .With(new AnimatorTransition(null, "opening", UIAnimator.SHOW));
            frame.Object.Add(new UIAnimator(animator));
            return frame;
        }
    }

    static class Shop
    {
        public sealed class OfferModel : WindowModel;

        public sealed class OfferWindow : Window<OfferModel>
        {
            protected override WindowFrame Build() => [];
        }
    }

    static class Quests
    {
        public sealed class OfferModel : WindowModel;

        public sealed class OfferWindow : Window<OfferModel>
        {
            protected override UIContainer Build() => new(new Panel(), new UIVeil());
        }
    }
}
