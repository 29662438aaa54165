namespace Core.Data;

/// <summary>The mirror hosts of one domain. All requests to it share the place in the row, so that one failure moves them all on.</summary>
public sealed class DomainSet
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
