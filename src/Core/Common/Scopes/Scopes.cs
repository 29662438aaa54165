namespace Core.Common;

public static class PropertiesScope
{
    public static PoolScope<Properties> Create(out Properties properties) => new(out properties, static p => p.Clear());
}
