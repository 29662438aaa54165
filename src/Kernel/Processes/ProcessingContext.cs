namespace Kernel.Processes;

/// <summary>What a process knows of the move it belongs to.</summary>
public readonly struct ProcessingContext
{
    readonly DataProcess?[] _latest;

    internal ProcessingContext(ILevelObject? target, ulong kinds, DataProcess?[] latest, int step)
    {
        Target = target;
        Kinds = kinds;
        _latest = latest;
        Step = step;
    }

    /// <summary>What the move was asked for; nothing after an auto process.</summary>
    public ILevelObject? Target { get; }

    /// <summary>0 for the user's processes and the first pass of reactions, then one more a pass.</summary>
    public int Step { get; }

    /// <summary>One bit for each kind that ran in this pass. The first pass sees the user's kinds too.</summary>
    public ulong Kinds { get; }

    public bool Has(FeatureProcessType kind) => (Kinds & Bit(kind)) != 0;

    /// <summary>The latest process of that kind, if it ran in this pass: what earlier passes did shows in the level alone.</summary>
    public T? Get<T>(FeatureProcessType kind)
        where T : class => Has(kind) ? _latest[(int)kind] as T : null;

    internal static ulong Bit(FeatureProcessType kind) => 1ul << (int)kind;

    internal ProcessingContext With(FeatureProcessType kind) => new(Target, Kinds | Bit(kind), _latest, Step);

    internal ProcessingContext NextPass() => new(Target, 0, _latest, Step + 1);
}
