namespace Kernel.Processes;

/// <summary>The state of the current move, as seen by a process.</summary>
public readonly struct ProcessingContext
{
    readonly DataProcess?[] _latest;

    internal ProcessingContext(ILevelObject? target, ulong kinds, DataProcess?[] latest)
    {
        Target = target;
        Kinds = kinds;
        _latest = latest;
    }

    /// <summary>The number of moves made and not undone, including this one.</summary>
    public int FrameIndex { get; internal init; }

    /// <summary>The number of moves and undos so far, including this one.</summary>
    public int FrameId { get; internal init; }

    /// <summary>The request, or <c>null</c> after an auto process.</summary>
    public ILevelObject? Target { get; }

    /// <summary>The index of the pass. The request's processes and the first pass share 0.</summary>
    public int Step { get; private init; }

    /// <summary>A bit mask of the process types that ran in this pass. The first pass includes the request's.</summary>
    public ulong Kinds { get; private init; }

    public bool Has(FeatureProcessType kind) => (Kinds & Bit(kind)) != 0;

    public bool HasAny(ReadOnlySpan<FeatureProcessType> kinds)
    {
        foreach (var kind in kinds)
            if (Has(kind))
                return true;
        return false;
    }

    /// <summary>Returns the latest process of the given type if it ran in this pass, otherwise <c>null</c>.</summary>
    public T? Get<T>(FeatureProcessType kind)
        where T : class => Has(kind) ? _latest[(int)kind] as T : null;

    internal static ulong Bit(FeatureProcessType kind) => 1ul << (int)kind;

    internal ProcessingContext With(FeatureProcessType kind) => this with { Kinds = Kinds | Bit(kind) };

    internal ProcessingContext NextPass() => this with { Kinds = 0, Step = Step + 1 };
}
