using Microsoft.Diagnostics.Tracing;
using Microsoft.Diagnostics.Tracing.Parsers.Clr;

namespace Precompile;

/// <summary>The methods that the runtime compiled while a program ran, and the types in their names.</summary>
sealed class Recording
{
    /// <summary>The runtime's events about compiled methods, their types and the modules of these.</summary>
    public const string Events = "Microsoft-Windows-DotNETRuntime:0xC000080018:5";

    const int Array = 0x1D;

    readonly Dictionary<long, string> _modules = [];
    readonly Dictionary<ulong, TypeName> _types = [];
    readonly Dictionary<ulong, MethodName> _methods = [];
    readonly HashSet<ulong> _compiled = [];

    public Recording(string trace)
    {
        using var source = new EventPipeEventSource(trace);
        source.Clr.LoaderModuleLoad += module => _modules[module.ModuleID] = Path.GetFileName(module.ModuleILPath);
        source.Clr.TypeBulkType += Add;
        source.Clr.MethodMethodDetails += Add;
        source.Clr.MethodJittingStarted += method => _compiled.Add((ulong)method.MethodID);
        source.Process();
    }

    /// <summary>A type's place in its module's metadata.</summary>
    /// <param name="Arguments">The arguments of a generic type, or the elements' type of an array.</param>
    public sealed record TypeName(long Module, int Token, bool IsArray, ulong[] Arguments);

    /// <inheritdoc cref="TypeName"/>
    public sealed record MethodName(ulong Type, int Token, ulong[] Arguments);

    /// <summary>Leaves out the methods that the runtime itself made up.</summary>
    public IEnumerable<MethodName> Compiled => _compiled.Select(_methods.GetValueOrDefault).OfType<MethodName>();

    public TypeName? Find(ulong type) => _types.GetValueOrDefault(type);

    public string? ModuleOf(TypeName type) => _modules.GetValueOrDefault(type.Module);

    void Add(GCBulkTypeTraceData types)
    {
        for (var i = 0; i < types.Count; i++)
        {
            var type = types.Values(i);
            ulong[] arguments =
            [
                .. Enumerable.Range(0, type.TypeParameterCount).Select(n => (ulong)type.TypeParameterID(n)),
            ];
            _types[(ulong)type.TypeID] = new(
                (long)type.ModuleID,
                type.TypeNameID,
                (int)type.CorElementType == Array,
                arguments
            );
        }
    }

    void Add(MethodDetailsTraceData method)
    {
        ulong[] arguments =
        [
            .. Enumerable.Range(0, method.TypeParameterCount).Select(n => (ulong)method.TypeParameters(n)),
        ];
        _methods[(ulong)method.MethodID] = new((ulong)method.TypeID, (int)method.MethodToken, arguments);
    }
}
