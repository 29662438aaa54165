using System.Diagnostics.CodeAnalysis;

namespace Core.Gameplay;

/// <summary>A feature that may insert one of its levels before the requested one.</summary>
public interface IGameplayEntryResolver
{
    /// <param name="request">May be replaced even if there is no redirect.</param>
    bool TryResolveRedirect(ref IGameStateParams request, [NotNullWhen(true)] out IGameStateParams? redirect);
}

public interface IGameplayEntryCoordinator
{
    /// <summary>Adds a resolver. Higher priorities are asked first; registering again has no effect.</summary>
    void Register(IGameplayEntryResolver resolver, int priority);
    void Unregister(IGameplayEntryResolver resolver);

    /// <inheritdoc cref="IGameplayEntryResolver.TryResolveRedirect"/>
    bool TryResolveRedirect(ref IGameStateParams request, [NotNullWhen(true)] out IGameStateParams? redirect);

    /// <summary>The level to enter once the redirected one is won.</summary>
    IGameStateParams? PendingReturnRequest { get; set; }
}
