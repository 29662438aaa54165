namespace Game.Meta.Quests;

/// <summary>Days on the local clock, numbered from 1970-01-01.</summary>
public static class QuestDay
{
    public static int Today => Of(TimeMachine.NowSeconds());

    /// <summary>The seconds until local midnight.</summary>
    public static long SecondsLeft => EndOf(Today) - TimeMachine.NowSeconds();

    public static int Of(long localSeconds) => (int)(localSeconds / TimeMachine.DAY_IN_S);

    /// <summary>Returns the midnight that ends a day, in local seconds.</summary>
    public static long EndOf(int day) => (day + 1L) * TimeMachine.DAY_IN_S;

    /// <summary>Returns 1 for Monday to 7 for Sunday.</summary>
    public static int WeekdayOf(int day) => Cycle(day + 3, TimeMachine.WEEK_IN_DAYS) + 1;

    /// <summary>Returns whether the day ended at least <paramref name="seconds"/> ago.</summary>
    public static bool HasExpired(int day, long seconds) => TimeMachine.NowSeconds() - EndOf(day) >= seconds;

    /// <summary>Returns the non-negative remainder.</summary>
    public static int Cycle(int value, int length) => (value % length + length) % length;
}
