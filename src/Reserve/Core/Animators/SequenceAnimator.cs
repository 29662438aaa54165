namespace Core.Animators;

/// <summary>Moves several objects at once, each from its initial pose.</summary>
public sealed class SequenceAnimator : LerpAnimator
{
    readonly List<Tween> _sequences = [];

    public List<LerpAnimatorData> Data { get; } = [];

    public override void Stop(bool complete = true)
    {
        for (var i = _sequences.Count - 1; i >= 0; i--)
            _sequences[i].Kill(complete);
        _sequences.Clear();
    }

    public override void Dispose()
    {
        base.Dispose();
        Data.Clear();
    }

    public Task Play(bool local = false, CancellationToken ct = default) => Play(Data, local, ct);

    public override Task Play(LerpAnimatorData data, bool local = false, CancellationToken ct = default) =>
        Play([data], local, ct);

    public Task Play(IReadOnlyList<LerpAnimatorData> moves, bool local = false, CancellationToken ct = default)
    {
        if (moves.Count == 0)
            Log.Warning("[Lerp Animator] Different amount of sources and targets!");
        if (moves.Count == 0 || !CanPlay())
            return Task.CompletedTask;

        var all = new Sequence();
        foreach (var data in moves)
        {
            var from = AnimationData.Of(data.Source, local);
            var (seconds, delay) = RollTiming(data);
            var move = new Sequence().AppendDelay(data.Delay).Append(Move(data, () => from, seconds, delay, local));
            if (data.Callback != null)
                move.Append(data.Callback);
            all.Insert(0, move);
        }
        _sequences.Add(all);
        return Run(all, moves[0], ct);
    }
}
