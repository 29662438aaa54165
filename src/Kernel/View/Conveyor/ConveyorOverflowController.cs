using Kernel.Level;
using Kernel.Session;

namespace Kernel.View;

/// <summary>Pulses a red warning light while the conveyor is nearly full.</summary>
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

    /// <summary>The intensity of the light, from 0 to 1.</summary>
    public float Value { get; private set; }

    /// <summary>Starts watching the level.</summary>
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
