using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>Settings of the C library's allocator, from which Skia takes its memory.</summary>
static partial class NativeHeap
{
    const int MmapThreshold = -3;
    const int LargeBlockBytes = 256 << 10;

    /// <summary>
    /// Returns large blocks to the system when they are freed. On Linux, every thread that has baked a picture would
    /// otherwise keep its memory, over 100 MB in all.
    /// </summary>
    public static void ReleaseLargeBlocks()
    {
        if (RuntimeInformation.RuntimeIdentifier is "linux-x64" or "linux-arm64")
            SetOption(MmapThreshold, LargeBlockBytes);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
