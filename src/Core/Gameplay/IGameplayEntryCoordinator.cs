using System.Diagnostics.CodeAnalysis;

namespace Core.Gameplay;

/// <summary>A feature that may put a level of its own before the one that is asked for.</summary>
public interface IGameplayEntryResolver
{
    /// <param name="request">May be replaced, also where nothing is redirected.</param>
    bool TryResolveRedirect(ref IGameStateParams request, [NotNullWhen(true)] out IGameStateParams? redirect);
}

public interface IGameplayEntryCoordinator
{
    /// <summary>Higher ones are asked first. Who is registered already keeps his place.</summary>
    void Register(IGameplayEntryResolver resolver, int priority);
    void Unregister(IGameplayEntryResolver resolver);

    /// <inheritdoc cref="IGameplayEntryResolver.TryResolveRedirect"/>
    bool TryResolveRedirect(ref IGameStateParams request, [NotNullWhen(true)] out IGameStateParams? redirect);

    /// <summary>The level that waits until the redirected one is won.</summary>
    IGameStateParams? PendingReturnRequest { get; set; }
}
