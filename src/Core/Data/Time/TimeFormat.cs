namespace Core.Data;

public enum TimeFormat
{
    dd_hh_mm_ss = 0,

    /// <summary>The largest unit and the next one: "1 h 2 m".</summary>
    d_h_m_s_short = 1,

    /// <summary>A sortable date and time.</summary>
    u = 2,

    /// <summary>A date and time in the player's culture.</summary>
    g = 3,

    /// <summary>Days and a time of day: "1d 01:01:01".</summary>
    interval = 4,

    /// <summary>Total minutes and seconds: "125:07".</summary>
    timer_mm_ss = 5,
}
