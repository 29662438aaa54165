/*
 * Stands in for the system clock where code takes a TimeProvider, so that timeouts can be tested
 * without waiting. CreateTimer hands out alarms and keeps them in a bag; Advance subtracts the
 * given time from each, and an alarm that reaches zero calls its callback on the advancing thread.
 */
using System.Collections.Concurrent;

namespace Core.Tests.Data;

/// <summary>Time that passes only when a test says so.</summary>
sealed class ManualTime : TimeProvider
{
    readonly ConcurrentBag<Alarm> _alarms = [];
    int _setAlarms;

    /// <summary>How often an alarm was set, whether for the first time or again.</summary>
    public int SetAlarms => Volatile.Read(ref _setAlarms);

    public void Advance(TimeSpan time)
    {
        foreach (var alarm in _alarms)
            alarm.Advance(time);
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var alarm = new Alarm(this, () => callback(state));
        alarm.Change(dueTime, period);
        _alarms.Add(alarm);
        return alarm;
    }

    sealed class Alarm(ManualTime time, Action ring) : ITimer
    {
        readonly Lock _lock = new();
        TimeSpan _left;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            // TimeSpan.MaxValue marks an alarm that is off. The period is ignored, so an alarm
            // rings once per Change.
            lock (_lock)
                _left = dueTime == Timeout.InfiniteTimeSpan ? TimeSpan.MaxValue : dueTime;
            if (dueTime != Timeout.InfiniteTimeSpan)
                Interlocked.Increment(ref time._setAlarms);
            return true;
        }

        public void Advance(TimeSpan time)
        {
            lock (_lock)
            {
                _left -= time;
                if (_left > TimeSpan.Zero)
                    return;
                _left = TimeSpan.MaxValue;
            }
            // Called outside the lock, so a callback may wait for another thread that calls Change
            // without a deadlock.
            ring();
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, default);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
