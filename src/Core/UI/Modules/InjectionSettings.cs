using System.Diagnostics.CodeAnalysis;

namespace Core.UI;

/// <summary>Describes the module that a feature shows in one host.</summary>
/// <param name="Context">The host, which is also the id of the slot.</param>
/// <param name="Priority">The order within the slot.</param>
/// <param name="View">The module's template.</param>
[JsonPolymorph]
public sealed record InjectionData(string Context, int Priority, TemplateReference View);

/// <summary>The part of a feature's configuration that lists its modules by host.</summary>
[JsonPolymorph]
public sealed class InjectionSettings
{
    public IReadOnlyList<InjectionData> Injections { get; init; } = [];

    public bool TryGet(string? context, [NotNullWhen(true)] out InjectionData? data)
    {
        data = string.IsNullOrEmpty(context)
            ? null
            : Injections.FirstOrDefault(i => i.Context == context && i.View.IsReferenceValid());
        return data != null;
    }
}
