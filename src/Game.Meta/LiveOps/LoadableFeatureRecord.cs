using Game.Services.Campaigns;

namespace Game.Meta.LiveOps;

/// <summary>The record of a loadable campaign that runs a feature.</summary>
public abstract class LoadableFeatureRecord(string id) : LCRecord(id)
{
    /// <summary>The <see cref="ILiveEventProfile"/> of an event, or the record of any other feature.</summary>
    /// <remarks>Save it in a property with an <c>init</c> accessor; without one it is not read back.</remarks>
    public abstract ProfileRecord Data { get; }

    public override bool OutlivesWrongClock => Data is ILiveEventProfile { Runs: [.., { OutlivesWrongClock: true }] };

    public override void Truncate()
    {
        base.Truncate();
        (Data as ILiveEventProfile)?.Clean();
    }
}
