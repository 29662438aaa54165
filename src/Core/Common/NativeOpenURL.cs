namespace Core.Common;

/// <summary>Whether another application is installed. Only phones can tell.</summary>
public static class NativeOpenURL
{
    public static bool Check(string packageName) => false;
}
