using Kernel.Level;
using Kernel.Session;

namespace Kernel.View;

/// <summary>Warns while the conveyor is nearly full: a red light comes up, pulses, and goes when there is room again.</summary>
public sealed class ConveyorOverflowController
{
    [Inject]
    readonly LevelModel _level = null!;

    [Inject]
    readonly GameplayTimeManager _clock = null!;
    State _state;
    float _waveTime;

    enum State
    {
        Idle,
        Inactive,
        Activating,
        Active,
        Deactivating,
    }

    /// <summary>How strong the light is, up to 1. The views of the conveyor show it.</summary>
    public float Value { get; private set; }

    /// <summary>The level stands: from now on it is watched.</summary>
    public void Start() => (_state, Value) = (State.Inactive, 0);

    public void Clear() => (_state, Value) = (State.Idle, 0);

    [Inject]
    void Listen() => _clock.OnGameUnscaledTick += Tick;

    void Tick(float dt)
    {
        var step = dt / _level.ViewConfig.ConveyorRedLightDuration;
        switch (_state)
        {
            case State.Inactive when _level.OverflowMode:
                _state = State.Activating;
                break;
            case State.Activating:
                Value = Math.Min(1, Value + step);
                if (Value == 1)
                    (_state, _waveTime) = (State.Active, 0);
                break;
            case State.Active:
                _waveTime += step;
                Value = (MathF.Cos(_waveTime) + 1) / 2;
                if (!_level.OverflowMode)
                    _state = State.Deactivating;
                break;
            case State.Deactivating:
                Value = Math.Max(0, Value - step);
                if (Value == 0)
                    _state = State.Inactive;
                break;
        }
    }
}
