using Game.Meta.LiveOps;

namespace Game.Events.LevelModes;

/// <summary>A banner that counts down to the end of the day's play, and after that to the next day.</summary>
abstract class DayModeWidget<TModel> : FeatureWidget<TModel>
    where TModel : DayModeModel
{
    /// <summary>Yesterday's result may still wait for the player.</summary>
    protected override LocalizationText? Caption => Countdown == 0 ? new("event.finished") : null;
    protected override long Countdown => Feature.CanPlay ? Feature.Countdown : Feature.NextDayCountdown;
}
