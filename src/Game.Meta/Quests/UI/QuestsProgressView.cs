using Engine.Graphics;
using Game.Meta.LiveOps;

namespace Game.Meta.Quests;

/// <summary>
/// Points with a gift per threshold, on one bar or in a cell each. They fill gift by gift and wait for each reward window.
/// </summary>
sealed class QuestsProgressView : Element, IEventListener
{
    public const float Height = 176;

    const float FillSeconds = 0.4f,
        GiftSeconds = 0.2f;

    static readonly AudioReference Sound = new("sounds/count");

    readonly List<QuestThresholdView> _thresholdViews = [];
    readonly Element _track = new() { Place = Place.Fill(120, 0, 90, 24) };
    readonly Picture _token = new() { Place = Place.At(0, 0.5f, 116, 116, 100, 16) with { Pivot = new(0.5f) } };
    readonly Label _value = new()
    {
        Style = new(38, true),
        MaxLines = 1,
        Place = Place.At(0, 0, 180, 48, 10, -2),
    };
    readonly ProgressBar _bar;
    readonly PointsReaction _reaction;
    readonly EventLook? _cells;

    [Inject]
    readonly Loop _loop = null!;

    [Inject]
    readonly DependencyContainer _services = null!;

    [Inject]
    readonly IAudioManager _audio = null!;

    QuestProgressModel? _model;

    /// <param name="cells">The look of a bar in cells, or <c>null</c> for a single bar.</param>
    public QuestsProgressView(EventLook? cells = null)
    {
        _cells = cells;
        _bar = new DeckBar { Place = new(new(0, 0.5f), new(1, 0.5f), new(0.5f), default, new(0, 48)) };
        _track.Add(_bar);
        Add([_track, _token, _value, Caption]);
        if (cells != null)
        {
            _bar.Alpha = 0;
            _value.Object.IsActiveSelf = false;
            _track.Place = Place.Fill(166, 6, 37, 10);
            _token.Place = Place.At(0, 0.5f, 112, 112, 86, -16) with { Pivot = new(0.5f) };
        }
        _reaction = _token.Object.Add(
            new PointsReaction
            {
                UseAnchors = true,
                ReactSfx = new("sounds/coin"),
                Animator = FlyReactionBase.AddBounce(_token.Object),
            }
        );
    }

    /// <summary>An optional name above the token.</summary>
    public Label Caption { get; } =
        new()
        {
            Style = new(38, true),
            Ink = new(Toy.Brass.Specular.ToColor()),
            MaxLines = 1,
            Place = Place.At(0, 1, 180, 48, 10, -2),
        };

    /// <summary>Makes room for the <see cref="Caption"/> above the token of a single bar.</summary>
    public bool HasCaption
    {
        init => _token.Place = Place.At(0, 0.5f, 96, 96, 100, 0) with { Pivot = new(0.5f) };
    }

    /// <summary>Whether the bar moves with each landing flight, short of the next gift.</summary>
    public bool Creeps { get; init; }

    /// <summary>The points that the bar shows.</summary>
    public int CurrentValue { get; private set; }

    public ItemReference PointItem => _reaction.Item;
    public bool IsListenerActive => IsActive;
    public bool IsListenerKilled => IsDestroyed;

    /// <summary>Shows the bar as the player last saw it. Call it before the view becomes active.</summary>
    public void Initialize(QuestProgressModel model)
    {
        _model = model;
        _reaction.Item = model.PointItem;
        _token.Sprite = model.PointItem.LoadItemIcon();
        _thresholdViews.ForEach(view => view.Object.Destroy());
        _thresholdViews.Clear();
        foreach (var (index, threshold) in model.RewardThresholds.Index())
        {
            var view = CreateGift(model, index, threshold);
            view.SetOpened(model.IsThresholdReached(index));
            _track.Add(view);
            _services.InjectTree(view.Object);
            _thresholdViews.Add(view);
        }
        UpdateValue(Math.Clamp(model.ProgressLastValue, 0, model.GetPoints()));
    }

    QuestThresholdView CreateGift(QuestProgressModel model, int index, ThresholdData threshold)
    {
        if (_cells != null)
        {
            var width = 1f / model.RewardThresholds.Count;
            return new QuestCellView(threshold, _cells)
            {
                Place = new(new(index * width, 0), new((index + 1) * width, 1), new(0.5f), default, new(-14, 0)),
            };
        }
        var share = Math.Clamp((float)threshold.Value / model.PointsCap, 0, 1);
        return new QuestChestView(threshold, model.ChestOf(index))
        {
            Place = Place.At(share, 0.5f, y: 8) with { Pivot = new(0.5f) },
        };
    }

    /// <summary>Fills the bar up to the current points, but not beyond the last gift.</summary>
    public async Task AnimateProgressBar(CancellationToken ct)
    {
        var model = _model!;
        var points = model.GetPoints();
        // The server can replace the list of gifts while one of them is shown.
        for (var i = model.RewardGrantedIndex; i < Math.Min(_thresholdViews.Count, model.RewardThresholds.Count); i++)
        {
            var threshold = model.RewardThresholds[i].Value;
            var target = Math.Min(threshold, points);
            if (target > model.ProgressLastValue)
            {
                await Fill(Math.Max(target, CurrentValue), ct);
                model.ProgressLastValue = target;
            }
            if (points < threshold)
                return;
            _thresholdViews[i].Open(ct).Forget();
            await _loop.Delay(GiftSeconds, ct);
            if (model.TryGrantThresholdReward() is { } window)
                await window.HideCompletion;
        }
    }

    async Task Fill(int target, CancellationToken ct)
    {
        var from = CurrentValue;
        _audio.PlaySound(Sound);
        await _loop.Play(FillSeconds, Step, Ease.OutQuad, ct);

        void Step(float t)
        {
            UpdateValue(float.Lerp(from, target, t));
            _bar.Object.Scale = new(1, 1 + 0.2f * MathF.Sin(t * MathF.PI), 1);
        }
    }

    void UpdateValue(float value)
    {
        _bar.Value = value / _model!.PointsCap;
        FillCells(value);
        UpdateText((int)MathF.Round(value));
    }

    void FillCells(float points)
    {
        var from = 0f;
        foreach (var (view, threshold) in _thresholdViews.Zip(_model!.RewardThresholds))
        {
            var to = threshold.Value;
            if (view is QuestCellView cell)
                cell.Fill = Math.Clamp((points - from) / Math.Max(1, to - from), 0, 1);
            from = to;
        }
    }

    void UpdateText(int value)
    {
        CurrentValue = value;
        _value.SetLiteral("{0}/{1}", value, _model!.PointsCap);
    }

    [EventHandler(TransactionEvent.COMPLETE, priority: int.MaxValue)]
    void OnTransaction(Transaction transaction)
    {
        if (!Creeps || _model is not { Completed: false } model)
            return;
        if (transaction.Packs.FirstOrDefault(pack => pack.Reference == PointItem) is not ConsumablePack points)
            return;
        var flights = transaction.Context.GetAnimationSources(PointItem)?.ToList() ?? [];
        var max = model.RewardThresholds[model.RewardGrantedIndex].Value;
        foreach (var flight in flights)
            ObserveAnimation(points.Amount / flights.Count, max, flight).Forget();
    }

    async Task ObserveAnimation(int amount, int max, Task flight)
    {
        await flight;
        if (CurrentValue + amount >= max || !IsActive)
            return;
        UpdateText(CurrentValue + amount);
        await _bar.UpdateValue(
            (float)CurrentValue / _model!.PointsCap,
            FillSeconds / 2,
            onProgress: share => FillCells(share * _model.PointsCap),
            ct: Object.DestroyToken
        );
    }

    sealed class PointsReaction : FlyReactionBase
    {
        public ItemReference Item { get; set; } = ItemReference.None;

        protected override IEnumerable<ItemReference> Items => Item == ItemReference.None ? [] : [Item];
    }
}
