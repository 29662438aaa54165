/*
 * Draws an animation graph as a chart, with time running to the right and colours for the state of
 * each job. Play hands a builder to the caller, who fills it with animations from Work; Work makes
 * a Job, listens for its start and end to note the times, and keeps it in _jobs. Draw uses only
 * those notes and the clock, and asks the graph nothing. All times are seconds since _start, which
 * Play resets when no object is locked. The view methods of the graph context supply no views,
 * because the jobs only wait and move nothing.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Graphics;
using Kernel.Animations;

namespace Scenes.Animations;

/// <summary>Shows one row per object and one bar per animation. Waiting animations queue on the right.</summary>
sealed class Timeline : Element, IDrawn, IGraphViewContext
{
    /// <summary>
    /// A row is 190 high: 60 for the name, then a lane of 92 + 16 = 108, which leaves 22 before the
    /// next row. One second is 230 wide, so a job of 0.5 seconds gets 115.
    /// </summary>
    const float RowHeight = 190,
        Names = 60,
        SecondWidth = 230,
        BarHeight = 92;

    public static readonly Tone Waiting = Tone.Of(0x9A96C4),
        Playing = Theme.Gold,
        Done = Theme.Go,
        Aborted = Theme.Stop;

    /// <summary>
    /// Static fields are set in the order they are written, so this must stay below the four tones.
    /// The tones must also differ from each other, or ToDictionary throws on the repeated key.
    /// </summary>
    static readonly Dictionary<Tone, Sprite> Faces = new[] { Waiting, Playing, Done, Aborted }.ToDictionary(
        tone => tone,
        tone => new Sprite(KitArt.Badge(tone))
    );

    static readonly Sprite Lane = new(KitArt.Inlay);

    readonly string[] _rows;
    readonly Text[] _names;
    readonly List<Job> _jobs = [];
    double _start;

    public Timeline(params string[] rows)
    {
        _rows = rows;
        _names = Array.ConvertAll(rows, row => new Text(row, TextStyle.Of(TextKind.Small)));
        FixedSize = new(0, rows.Length * RowHeight);
        Animations.Initialize(this);
    }

    public Component LevelBehaviour => this;
    public AnimationGraphController Animations { get; } = new();

    /// <summary>
    /// Needs the element to be in a scene, so Work's callbacks, Play and Draw can run only after
    /// the timeline has been added to a canvas.
    /// </summary>
    double Now => Object.Scene!.Loop.Frame.Time - _start;

    /// <summary>Creates an animation that locks the objects of the given rows.</summary>
    public GraphAnim Work(float seconds, params int[] rows) => Work(seconds, false, rows);

    public GraphAnim Work(float seconds, bool fails, params int[] rows)
    {
        var job = new Job(this, seconds, fails, rows);
        job.OnStart += () => job.Start = Now;
        job.OnEnd += aborted => (job.End, job.WasAborted) = (Now, aborted);
        _jobs.Add(job);
        return job;
    }

    public void Play(Action<GraphAnimationBuilder> fill)
    {
        if (!Animations.AnimationsGraph.IsLockedAny)
        {
            _jobs.Clear();
            // Now is the time minus _start, so adding it makes _start the present time: at time 12
            // with _start 5, Now is 7 and _start becomes 12. While something is still locked, this
            // is skipped and new jobs join the old ones on the same axis.
            _start += Now;
        }
        using var builder = Animations.GetBuilder();
        fill(builder);
    }

    public void Clear()
    {
        Animations.AnimationsGraph.ClearGraph();
        // Jobs that never started would otherwise stay queued at the right for good, since the
        // graph no longer holds them. Bars that did start remain as a record.
        _jobs.RemoveAll(job => job.Start < 0);
    }

    public void Draw(Painter painter)
    {
        var (at, now) = (painter.At, 8 + (float)Now * SecondWidth);
        for (var row = 0; row < _rows.Length; row++)
        {
            painter.At = Matrix3x2.CreateTranslation(0, row * RowHeight) * at;
            painter.Text(_names[row], painter.Theme.InkOnSheet(true), new(16, 4));
            painter.At = Matrix3x2.CreateTranslation(0, row * RowHeight + Names) * at;
            painter.DrawNineSlice(Lane, new(Size.X, BarHeight + 16));

            var x = 8f;
            foreach (var job in _jobs)
            {
                if (!job.Rows.Contains(row))
                    continue;
                // A started job sits at its start time. A waiting one goes after the previous bar
                // in its row, but never left of the present: at 2 seconds now is 468, so two
                // waiting jobs of 0.5 seconds stand at 468 and 583.
                x = job.Start >= 0 ? 8 + (float)job.Start * SecondWidth : Math.Max(x, now);
                // Waiting bars use the planned length, playing bars grow with the clock, and ended
                // bars keep their measured length.
                var width = SecondWidth * (job.Start < 0 ? job.Seconds : (float)((job.End ?? Now) - job.Start));
                painter.At = Matrix3x2.CreateTranslation(x, row * RowHeight + Names + 8) * at;
                painter.DrawNineSlice(Faces[job.Tone], new(Math.Max(width - 4, 24), BarHeight));
                var free = new Vector2(width, BarHeight) - job.Words.Size;
                // The name is drawn only if it leaves more than 16 units of the bar's width free;
                // half the free space on each side centres it.
                if (free.X > 16)
                    painter.Text(job.Words, new(Color.White), free / 2);
                x += width;
            }
        }
        painter.At = at;
        painter.Fill(new(now, Names - 10), new(4, Size.Y - Names), painter.Theme.Quiet.ToColor());
    }

    /// <summary>
    /// Assigns null and then compares the result with null, so this returns false for every model.
    /// </summary>
    public bool TryGetView(IGraphModel model, [NotNullWhen(true)] out GraphObjectView? view) => (view = null) != null;

    public GraphObjectView? CreateObjectView(IGraphModel model) => null;

    public void RemoveView(IGraphModel model) { }

    sealed class Job(Timeline line, float seconds, bool fails, int[] rows) : GraphAnim
    {
        /// <summary>
        /// Turns row numbers into row names while the job is being created, so a number outside the
        /// rows throws at once.
        /// </summary>
        [LayoutRef]
        readonly string[] _objects = Array.ConvertAll(rows, row => line._rows[row]);

        public int[] Rows => rows;
        public float Seconds => seconds;
        /// <summary>
        /// Negative means not started. Zero is a real start time, for a job that begins as the
        /// chart does, so tests must compare with zero and not treat it as unset.
        /// </summary>
        public double Start { get; set; } = -1;
        public double? End { get; set; }
        public bool WasAborted { get; set; }
        /// <summary>
        /// Built on first use, because the name is given to the graph builder only after Work has
        /// returned the job.
        /// </summary>
        public Text Words => field ??= new(Name, TextStyle.Of(TextKind.Small));
        public Tone Tone =>
            Start < 0 ? Waiting
            : End == null ? Playing
            : WasAborted ? Aborted
            : Done;

        public override IEnumerator Play()
        {
            // A failing job stops halfway: one of 0.6 seconds waits 0.3 and then signals the
            // abort.
            yield return Delay(fails ? seconds / 2 : seconds);
            if (fails)
                yield return GraphAnimationSignal.Abort;
        }

        public override void CompleteImmediately() { }
    }
}
