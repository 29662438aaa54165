using Game.Meta.LiveOps;

namespace Game.Events.LevelModes;

/// <summary>A banner that counts down to the end of the day's play, and after that to the next day.</summary>
abstract class DayModeWidget<TModel> : FeatureWidget<TModel>
    where TModel : DayModeModel
{
    protected override LocalizationText? Caption => null;
    protected override long Countdown => Feature.CanPlay ? Feature.Countdown : Feature.NextDayCountdown;
}
