using Newtonsoft.Json;

namespace Core.Consent;

public enum ConsentState
{
    Unknown = 0,
    AcceptanceRequired = 1,
    DoesNotApply = 2,
    Accepted = 3,
}

/// <summary>The player's consent to data processing.</summary>
[JsonPolymorph]
public sealed class GDPRProfile : ProfileRecord
{
    /// <summary>The state of the consent. <see cref="ConsentState.Accepted"/> is final.</summary>
    [JsonProperty("State")]
    public ConsentState State
    {
        get;
        set
        {
            if (field != ConsentState.Accepted)
                Set(ref field, value);
        }
    } = ConsentState.AcceptanceRequired;

    /// <summary>Whether the player no longer has to be asked.</summary>
    public bool IsSettled => State is ConsentState.DoesNotApply or ConsentState.Accepted;
}
