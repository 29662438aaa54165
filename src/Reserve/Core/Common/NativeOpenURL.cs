namespace Core.Common;

/// <summary>Checks whether another application is installed. Always false on the desktop.</summary>
public static class NativeOpenURL
{
    public static bool Check(string packageName) => false;
}
