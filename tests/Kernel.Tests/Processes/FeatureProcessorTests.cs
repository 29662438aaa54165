/*
 * Tests the FeatureProcessor, which turns a request into a chain of processes, pass by pass, and
 * can undo it. A small script stands in for game rules: Scenario parses it, each builder asks it
 * whether to fire, and each Note that runs writes its name and pass number back to Scenario.Ran. A
 * test plays a script, processes a Request and compares that list, for example "Extract0 Fog0".
 * Errors are gathered from the log, since the processor and the factory report many faults there
 * instead of throwing.
 */
using System.Diagnostics.CodeAnalysis;
using Engine.Testing;
using Kernel.Processes;

namespace Kernel.Tests.Processes;

public sealed class FeatureProcessorTests : IDisposable
{
    readonly Scenario _scenario = new();
    readonly List<string> _errors = [];

    /// <summary>
    /// The log outlives the test object, so Dispose has to detach this handler again.
    /// </summary>
    public FeatureProcessorTests() => Log.Written += Keep;

    public void Dispose() => Log.Written -= Keep;

    void Keep(LogLevel level, string text, Exception? ex) => _errors.Add(text);

    /// <summary>
    /// A script is a list of rules split by commas, each a builder's name and its condition.
    /// RemoveContainer comes before Fog within a pass, so Fog can react to it at once but not the
    /// other way round; the next pass does not help, as it sees no notes of the pass before. Revive
    /// is late: pass 0 runs Fog, pass 1 stays silent, and so it fires in pass 2.
    /// </summary>
    [Theory]
    [InlineData("no builder accepts the request", "", "")]
    [InlineData("the first pass sees the request's kind", "Extract,Fog after Extract", "Extract0 Fog0")]
    [InlineData(
        "a later kind sees an earlier one in the same pass",
        "Extract,RemoveContainer after Extract,Fog after RemoveContainer",
        "Extract0 RemoveContainer0 Fog0"
    )]
    [InlineData(
        "an earlier kind never sees a later one",
        "Extract,Fog after Extract,RemoveContainer after Fog",
        "Extract0 Fog0"
    )]
    [InlineData(
        "places order one kind",
        "Extract,Mystery after Extract,MysterySecond after Mystery",
        "Extract0 Mystery0 MysterySecond0"
    )]
    [InlineData(
        "late builders wait until the others rest",
        "Extract,Fog after Extract,Revive always once",
        "Extract0 Fog0 Revive2"
    )]
    [InlineData(
        "passes go on while something fires",
        "Extract,Fog always once,RemoveContainer when Fog ran",
        "Extract0 Fog0 RemoveContainer1"
    )]
    public void Mechanics_react_in_the_order_of_their_kinds(string what, string script, string expected)
    {
        _scenario.Play(script);

        var answered = Processor().Process(new Request());

        // The processor answers false only in the case with the empty script, where nothing runs.
        Assert.Equal(expected.Length > 0, answered);
        Assert.True(expected == string.Join(' ', _scenario.Ran), what + ": " + string.Join(' ', _scenario.Ran));
        Assert.Empty(_errors);
    }

    [Fact]
    public void An_endless_move_is_stopped_and_logged()
    {
        _scenario.Play("Extract,Fog always,RemoveContainer always");

        Assert.True(Processor().Process(new Request()));

        // Extract runs once; Fog and RemoveContainer then fire in each allowed pass, which gives
        // two per iteration.
        Assert.Equal(1 + 2 * FeatureProcessor.MAX_POST_PROCESS_ITERATIONS, _scenario.Ran.Count);
        Assert.EndsWith("Processes: RemoveContainer, Fog;", Assert.Single(_errors));
    }

    [Fact]
    public void A_broken_builder_or_view_does_not_stop_the_move()
    {
        _scenario.Play("Extract,RemoveContainer breaks,Fog after Extract");
        _scenario.ViewBreaks = true;

        // Passing views makes the NoteView run, and it throws. The builder's error and the view's
        // are each logged, possibly more than once, hence the Distinct; the data processes still
        // run.
        Assert.True(Processor(new Views()).Process(new Request()));

        Assert.Equal(["Extract0", "Fog0"], _scenario.Ran);
        Assert.Equal(2, _errors.Distinct().Count());
    }

    [Fact]
    public void A_broken_change_ends_the_move_and_the_next_one_starts_clean()
    {
        var processor = Processor();
        _scenario.Play("Extract,RemoveContainer after Extract,Fog after Extract");
        // Here the change itself throws while it is applied, not the builder while it is asked,
        // and this exception reaches the caller.
        _scenario.BreaksIn = FeatureProcessType.RemoveContainer;
        Assert.Throws<InvalidOperationException>(() => processor.Process(new Request()));
        _scenario.BreaksIn = null;

        // Extract was recorded before the failure, so the list is emptied to show the second move
        // alone.
        _scenario.Ran.Clear();
        processor.Process(new Request());

        Assert.Equal(["Extract0", "RemoveContainer0", "Fog0"], _scenario.Ran);
    }

    [Fact]
    public void Recorded_moves_are_undone_last_change_first()
    {
        var processor = Processor();
        _scenario.Play("Extract,Fog after Extract");
        // This move is made before KeepHistory is set and so cannot be undone.
        processor.Process(new Request());
        processor.KeepHistory = true;
        processor.Process(new Request());

        _scenario.Ran.Clear();
        // One call undoes a whole move. The second finds nothing left and must add nothing to the
        // list.
        processor.Reverse();
        processor.Reverse();

        Assert.Equal(["-Fog", "-Extract"], _scenario.Ran);
    }

    [Fact]
    public void Declining_allocates_nothing()
    {
        var processor = Processor();
        var request = new Request();
        // The first call takes any one-time allocations, so that the measured call shows only the
        // steady cost. No script is played, so the request is declined.
        processor.Process(request);

        Assert.Equal(0, Allocations.Of(() => processor.Process(request)));
    }

    [Fact]
    public void Faulty_builders_are_logged_and_left_out()
    {
        var factory = new ProcessorFactory();
        // Only the first of these five is accepted. Each of the others fails a different check,
        // and the errors are expected in the same order.
        factory.Add<Extract>();
        factory.Add<Extract>();
        factory.Add<Unmarked>();
        factory.Add<Modeless>();
        factory.Add<Mismarked>();

        Assert.Equal([typeof(Extract)], factory.Builders);
        Assert.Collection(
            _errors,
            error => Assert.Contains("shares its place", error),
            error => Assert.Contains("has no BaseProcessBuilderAttribute", error),
            error => Assert.Contains("with invalid SupportedMode!", error),
            error => Assert.Contains("must implement IFeatureProcessBuilder", error)
        );
    }

    [Fact]
    public void Moves_are_numbered_and_reported_and_an_undo_gives_back_only_the_index()
    {
        var processor = Processor(new Views());
        var frames = new List<(int, int)>();
        var reported = new List<FeatureProcessType>();
        processor.KeepHistory = true;
        // The NoteView would throw and be logged, while this test expects no errors.
        processor.DisableViewProcesses = true;
        processor.PassEnded += context => frames.Add((context.FrameIndex, context.FrameId));

        // Nothing is scripted yet, so this request is declined; it uses up no number and reports
        // no process.
        processor.Process(new Request(), Report);
        _scenario.Play("Extract,Fog after Extract");
        processor.Process(new Request(), Report);
        processor.Reverse(Report);
        processor.Process(new Request());

        // Both passes of a move carry the same pair, hence the Distinct. The first move is (1, 1).
        // The undo sets the index back but not the id, so the next move is (1, 3).
        Assert.Equal([(1, 1), (1, 3)], frames.Distinct());
        // The second pair comes from the undo, since the last move is processed without a
        // callback.
        Assert.Equal("Extract Fog Extract Fog", string.Join(' ', reported));
        Assert.Empty(_errors);

        void Report(IReadOnlyList<FeatureProcess> move) => reported.AddRange(move.Select(process => process.Type));
    }

    [Fact]
    public void The_first_animation_name_method_of_a_process_type_counts()
    {
        var factory = new ProcessorFactory();
        // An empty name means no choice, so the caller's default is used: "Back" in reverse,
        // "Default" forwards. The second method for the same process type is logged and ignored.
        factory.Add<Mystery>(animationName: (_, reverse) => reverse ? "Back" : "");
        factory.Add<MysterySecond>(animationName: (_, _) => "Second");

        Assert.Equal("Back", factory.GetAnimationName(FeatureProcessType.Mystery, new Request(), true, "Default"));
        Assert.Equal("Default", factory.GetAnimationName(FeatureProcessType.Mystery, new Request(), false, "Default"));
        Assert.Contains("multiple animation-name methods", Assert.Single(_errors));
    }

    [Fact]
    public void A_builder_that_cannot_be_created_is_logged_and_left_out()
    {
        var factory = new ProcessorFactory();
        factory.Add<Broken>();

        // Registering a type does not construct it, so the throwing constructor shows only here.
        factory.Create(_scenario);

        Assert.Contains("can't create instance of type", Assert.Single(_errors));
    }

    /// <summary>Adds the builders in arbitrary order; process types and places must sort them.</summary>
    FeatureProcessor Processor(IGraphViewContext? views = null)
    {
        var factory = new ProcessorFactory();
        factory.Add<Revive>();
        factory.Add<MysterySecond>();
        factory.Add<Fog>();
        factory.Add<Mystery>();
        factory.Add<RemoveContainer>();
        factory.Add<Extract>();
        // The condition turns this builder down, so it takes no part in the moves.
        factory.Add<Bomb>(when: _ => false);
        return factory.Create(_scenario, views: views);
    }

    /// <summary>
    /// The smallest thing that can be processed; its object type is the one that Extract is
    /// registered for.
    /// </summary>
    sealed class Request : ILevelObject
    {
        public int ID => -1;
        public LevelObjectType ObjectType => LevelObjectType.Container;
    }

    /// <summary>A view context without views.</summary>
    sealed class Views : IGraphViewContext
    {
        /// <summary>
        /// Throws so that a test which reaches for the level's behaviour fails at once.
        /// </summary>
        public Component LevelBehaviour => throw new NotSupportedException();
        public AnimationGraphController Animations { get; } = new();

        public GraphObjectView? CreateObjectView(IGraphModel model) => null;

        public void RemoveView(IGraphModel model) { }

        public bool TryGetView(IGraphModel model, [NotNullWhen(true)] out GraphObjectView? view)
        {
            view = null;
            return false;
        }
    }

    /// <summary>Tells each builder when to fire and records the processes that ran.</summary>
    sealed class Scenario : IGraphDataContext
    {
        /// <summary>
        /// Maps a builder's class name to its condition. A name without an entry never fires.
        /// </summary>
        readonly Dictionary<string, string> _rules = [];
        public readonly List<string> Ran = [];
        public FeatureProcessType? BreaksIn;
        public bool ViewBreaks;

        /// <summary>
        /// Adds to the rules already set and replaces those of the same name, but removes none.
        /// "Fog after Extract" is stored as Fog with "after Extract", and a name alone gets an
        /// empty condition.
        /// </summary>
        public void Play(string script)
        {
            foreach (var line in script.Split(',', StringSplitOptions.RemoveEmptyEntries))
            {
                var words = line.Split(' ', 2);
                _rules[words[0]] = words.Length > 1 ? words[1] : "";
            }
        }

        /// <summary>
        /// Called by each Reaction in each pass in which it is asked, so the answer may depend on
        /// the pass and on what has run so far.
        /// </summary>
        public bool Acts(string name, in ProcessingContext context)
        {
            if (!_rules.TryGetValue(name, out var rule))
                return false;
            var words = rule.Split(' ');
            // An empty condition splits into one empty word and falls through to false. The word
            // behind "after" must be a FeatureProcessType, while "ran" is looked up by class name.
            // "when" also needs a later pass than the first and fires once.
            return words switch
            {
                ["always"] => true,
                ["always", "once"] => !HasRun(name),
                ["after", var kind] => context.Get<Note>(Enum.Parse<FeatureProcessType>(kind)) != null,
                ["when", var other, "ran"] => context.Step > 0 && HasRun(other) && !HasRun(name),
                ["breaks"] => throw new InvalidOperationException(name),
                _ => false,
            };
        }

        /// <summary>
        /// Extract has no condition: its mere presence in the script makes it accept requests.
        /// </summary>
        public bool Answers => _rules.ContainsKey("Extract");

        /// <summary>
        /// Entries end in a pass number, as in "Fog0", so only their beginning is compared. An undo
        /// entry such as "-Fog" does not count.
        /// </summary>
        bool HasRun(string name) => Ran.Exists(ran => ran.StartsWith(name));
    }

    /// <summary>
    /// The data side of each process. The builder sets Name and Type in InitializeData, before
    /// Process reads them.
    /// </summary>
    sealed class Note : DataProcess
    {
        public string Name = "";
        public FeatureProcessType Type;
        Scenario Scenario => (Scenario)DataContext;

        public override void Process(in ProcessingContext context)
        {
            // Throws before the entry is added, so a failed change leaves no trace in the list.
            if (Scenario.BreaksIn == Type)
                throw new InvalidOperationException(Name);
            Scenario.Ran.Add(Name + context.Step);
        }

        public override void Reverse(in ProcessingContext context) => Scenario.Ran.Add("-" + Name);
    }

    /// <summary>
    /// Fails whenever it runs, which happens only if the processor has views and view processes are
    /// not disabled.
    /// </summary>
    sealed class NoteView : ViewProcess<Note>
    {
        protected override void Process(GraphAnimationBuilder builder, Note data) =>
            throw new InvalidOperationException("no view");
    }

    [ProcessBuilder(FeatureProcessType.Extract, LevelObjectType.Container)]
    sealed class Extract : FeatureProcessBuilder<Request, Note, NoteView>
    {
        protected override bool PrepareForBuild(Request request) => ((Scenario)DataContext).Answers;

        /// <summary>
        /// Settings.Type is the kind given in the attribute, so the note cannot disagree with the
        /// registration.
        /// </summary>
        protected override void InitializeData(Note data) => (data.Name, data.Type) = (nameof(Extract), Settings.Type);
    }

    /// <summary>
    /// Shared by the builders that react to earlier processes. The class name is also the key in
    /// the script, so renaming a subclass means changing the scripts and expected strings too.
    /// </summary>
    abstract class Reaction : FeaturePostProcessBuilder<Note, NoteView>
    {
        protected override bool PrepareForBuild(in ProcessingContext context) =>
            ((Scenario)DataContext).Acts(GetType().Name, context);

        protected override void InitializeData(Note data) => (data.Name, data.Type) = (GetType().Name, Settings.Type);
    }

    [PostProcessBuilder(FeatureProcessType.Fog)]
    sealed class Broken : Reaction
    {
        public Broken() => throw new InvalidOperationException();
    }

    [PostProcessBuilder(FeatureProcessType.RemoveContainer, LevelObjectType.Container)]
    sealed class RemoveContainer : Reaction;

    [PostProcessBuilder(FeatureProcessType.Fog)]
    sealed class Fog : Reaction;

    [PostProcessBuilder(FeatureProcessType.Mystery)]
    sealed class Mystery : Reaction;

    /// <summary>
    /// Has the same kind as Mystery; its place puts it second, so it sees Mystery's note within the
    /// same pass.
    /// </summary>
    [PostProcessBuilder(FeatureProcessType.Mystery, Place = 1)]
    sealed class MysterySecond : Reaction;

    /// <summary>
    /// Asked only after a pass in which no other builder fired.
    /// </summary>
    [PostProcessBuilder(FeatureProcessType.Revive, LateProcessing = true)]
    sealed class Revive : Reaction;

    /// <summary>
    /// Lacks the attribute on purpose, for the test of faulty builders.
    /// </summary>
    sealed class Unmarked : Reaction;

    [PostProcessBuilder(FeatureProcessType.Box, SupportedMode = 0)]
    sealed class Modeless : Reaction;

    /// <summary>
    /// Carries the attribute for builders that answer requests but derives from a post-process
    /// builder, which the factory must refuse.
    /// </summary>
    [ProcessBuilder(FeatureProcessType.Box)]
    sealed class Mismarked : Reaction;

    [PostProcessBuilder(FeatureProcessType.Bomb)]
    sealed class Bomb : Reaction;
}
