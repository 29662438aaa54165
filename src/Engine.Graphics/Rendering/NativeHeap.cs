using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>
/// Manages the memory that Skia takes from the C library. Linux needs longer to hand out a new block than Skia needs to
/// paint it, so baking reuses the memory of earlier pictures.
/// </summary>
static partial class NativeHeap
{
    const int TrimThreshold = -1,
        MmapThreshold = -3,
        MaxArenas = -8,
        HugePages = 14;

    /// <summary>Larger blocks are returned to the system when they are freed. Keeping them would cost over 60 MB.</summary>
    const int LargeBlockBytes = 256 << 10;

    const int HugePageBytes = 2 << 20;

    /// <summary>Enough for the small pictures that one thread bakes at a time.</summary>
    const int KeptBytes = 2 << 20;

    /// <summary>Each arena keeps over 1 MB. The C library would give one to every thread.</summary>
    const int Arenas = 4;

    static readonly bool IsSupported = RuntimeInformation.RuntimeIdentifier is "linux-x64" or "linux-arm64";

    public static void KeepFreedBlocks()
    {
        if (!IsSupported)
            return;
        SetOption(MmapThreshold, LargeBlockBytes);
        SetOption(TrimThreshold, KeptBytes);
        SetOption(MaxArenas, Arenas);
    }

    /// <summary>Returns the free memory to the system, in the background. Each thread may have kept some.</summary>
    public static void Trim()
    {
        if (IsSupported)
            ThreadPool.QueueUserWorkItem(static _ => Trim(0));
    }

    /// <summary>Lets the system hand out a large block in a few big pieces when it is written to.</summary>
    public static void UseHugePages(nint block, int bytes)
    {
        if (IsSupported && bytes >= HugePageBytes)
            Advise(block & -Environment.SystemPageSize, bytes, HugePages);
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint padding);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint start, nint bytes, int advice);
}
