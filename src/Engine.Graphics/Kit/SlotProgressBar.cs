using System.Numerics;

namespace Engine.Graphics;

/// <summary>A progress bar whose slots fill or empty one after another, in unscaled time.</summary>
public sealed class SlotProgressBar : Row
{
    readonly List<SlotProgressBarItem> _slots = [];
    readonly Func<SlotProgressBarItem> _createSlot;
    int _value,
        _run;

    public SlotProgressBar(int capacity, Tone? tone = null)
        : this(capacity, () => new SlotProgressBarItem(tone)) { }

    /// <param name="createSlot">Creates a slot with a custom look.</param>
    public SlotProgressBar(int capacity, Func<SlotProgressBarItem> createSlot)
    {
        _createSlot = createSlot;
        Gap = 8;
        Capacity = capacity;
    }

    public IReadOnlyList<SlotProgressBarItem> Slots => _slots;

    /// <summary>The number of slots. Setting it stops a running animation.</summary>
    public int Capacity
    {
        get => _slots.Count;
        set
        {
            while (_slots.Count > value)
            {
                _slots[^1].Object.Destroy();
                _slots.RemoveAt(_slots.Count - 1);
            }
            while (_slots.Count < value)
            {
                _slots.Add(_createSlot());
                Add(_slots[^1]);
            }
            UpdateValue(_value);
        }
    }

    /// <summary>The number of filled slots. Setting it stops a running animation.</summary>
    public int Value
    {
        get => _value;
        set => UpdateValue(value);
    }

    public ProgressBarMode Mode { get; init; }

    /// <summary>The default length of an animation in seconds.</summary>
    public float Duration { get; init; } = 0.5f;

    /// <summary>Slots per second, for <see cref="ProgressBarMode.Speed"/>.</summary>
    public float Speed { get; init; } = 1;

    /// <summary>Shows the value immediately.</summary>
    public void UpdateValue(int value)
    {
        _run++;
        _value = Math.Clamp(value, 0, Capacity);
        for (var i = 0; i < _slots.Count; i++)
            _slots[i].SetFilled(i < _value, instantly: true);
    }

    /// <summary>Steps to the value over <see cref="Duration"/>, replacing any running animation.</summary>
    public Task UpdateValue(int value, bool instantly, CancellationToken ct = default) =>
        UpdateValue(value, Duration, instantly, ct);

    /// <summary>Steps to the value slot by slot, replacing any running animation.</summary>
    public async Task UpdateValue(int value, float duration, bool instantly = false, CancellationToken ct = default)
    {
        if (instantly || Object.Scene?.Loop is not { } loop)
        {
            UpdateValue(value);
            return;
        }
        value = Math.Clamp(value, 0, Capacity);
        var delay = GetStepDelay(duration, Math.Abs(value - _value));
        var run = ++_run;
        while (_value != value && run == _run && !IsDestroyed)
        {
            ct.ThrowIfCancellationRequested();
            var isFilling = value > _value;
            _slots[isFilling ? _value : _value - 1].SetFilled(isFilling);
            _value += isFilling ? 1 : -1;
            await (delay > 0 ? loop.DelayUnscaled(delay, ct) : loop.NextFrame(ct));
        }
    }

    /// <summary>Returns the seconds between two steps.</summary>
    public float GetStepDelay(float duration, int steps)
    {
        if (Mode == ProgressBarMode.Speed)
            return Speed > 0 ? 1 / Speed : 0;
        return duration > 0 && steps > 0 ? duration / steps : 0;
    }

    protected override Vector2 MeasureContent(float width) => base.MeasureContent(width) with { X = width };
}

/// <summary>One slot of a <see cref="SlotProgressBar"/>. Override <see cref="Draw"/> for a different look.</summary>
public class SlotProgressBarItem : Element, IDrawn
{
    const float Seconds = 0.15f;

    readonly Sprite _sprite;

    public SlotProgressBarItem(Tone? tone = null)
    {
        _sprite = KitArt.BarFill(tone ?? Theme.Gold);
        Grow = 1;
    }

    public bool Filled { get; private set; }

    /// <summary>How full the slot is drawn, from 0 to 1.</summary>
    protected float Fill { get; private set; }

    public void SetFilled(bool filled, bool instantly = false)
    {
        if (Filled == filled && !instantly)
            return;
        Filled = filled;
        var (from, to) = (Fill, filled ? 1f : 0f);
        var loop = Object.Scene?.Loop;
        loop?.Tweens.Kill(this);
        if (instantly || loop == null)
            Fill = to;
        else
            loop.Tweens.Start(
                new Tween(Seconds, t => Fill = float.Lerp(from, to, t)) { Target = this, IsUnscaled = true }
            );
    }

    public virtual void Draw(Painter painter) =>
        ProgressBar.Draw(painter, _sprite, Size, Fill, Object.FindInParents<Canvas>()!.IsRightToLeft);

    protected override Vector2 MeasureContent(float width) => new(ProgressBar.Height);
}
