namespace Core.Data;

/// <summary>The mirror hosts of a domain. All requests share the current mirror, so one failure moves all.</summary>
sealed class DomainSet
{
    readonly IReadOnlyList<string> _domains;
    int _index;

    public DomainSet(IReadOnlyList<string> domains)
    {
        if (domains.Count == 0)
            throw new ArgumentException("A domain needs at least one mirror", nameof(domains));
        _domains = domains;
        _index = Running<Random>.Service.Next(domains.Count);
    }

    public string Get() => _domains[_index];

    public string Next()
    {
        _index = (_index + 1) % _domains.Count;
        return Get();
    }
}
