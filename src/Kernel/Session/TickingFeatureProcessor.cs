using Kernel.Animations;
using Kernel.Conveyor;
using Kernel.Level;
using Kernel.Moves;
using Kernel.View;

namespace Kernel.Session;

/// <summary>Counts down what runs out in real time, from the player's first move on. A speed-up doesn't shorten it.</summary>
public sealed class TickingFeatureProcessor
{
    [Inject] readonly LevelModel _level = null!;
    [Inject] readonly ViewManager _views = null!;
    [Inject] readonly ConveyorMotor _motor = null!;
    [Inject] readonly IFeatureProcessor _processor = null!;
    [Inject] readonly Loop _loop = null!;
    double _nextSound;

    [Inject]
    void Listen(GameplayTimeManager clock) => clock.OnGameUnscaledTick += Tick;

    void Tick(float dt)
    {
        if (_level.TickableFeatures.Count == 0 || !_processor.UserStarted || _motor.IsActive) return;
        var (hasStarted, hasEnded, isAlert) = (false, false, false);
        foreach (var feature in _level.TickableFeatures)
        {
            var wasTicking = feature.Ticking;
            hasEnded |= !feature.TryTick(dt, out var looksDifferent);
            if (looksDifferent && _views.FindView<GraphObjectView>(feature) is { } view)
            {
                view.UpdateView();
                hasStarted |= !wasTicking;
            }
            if (feature.TryActiveAlert()) _views.ActivateAlertMode(true, feature.AlertKeyMode);
            isAlert |= feature.AlertActivated;
        }
        if (isAlert && _loop.Frame.RealTime > _nextSound)
        {
            _nextSound = _loop.Frame.RealTime + 1;
            _views.Sounds.PlayOneShot(SoundType.BombTick);
        }
        if (hasStarted) _views.Sounds.PlayOneShot(SoundType.BombActivation);
        if (hasEnded) _processor.Process(new FinishedTicksModel());
    }
}
