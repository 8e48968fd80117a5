using System.Runtime.InteropServices;

namespace Harbinet.Engine;

/// <summary>
/// Pictures live in the C library's heap. On Linux that keeps what is freed, for each thread apart, and a resized window
/// leaves hundreds of megabytes of it behind.
/// </summary>
public static unsafe class NativeHeap
{
    const int TrimThreshold = -1, MmapThreshold = -3;
    const int Megabyte = 1 << 20;

    // Null where the C library has no such function, and no need for it.
    static readonly delegate* unmanaged<nuint, int> MallocTrim = (delegate* unmanaged<nuint, int>)Find("malloc_trim");
    static readonly delegate* unmanaged<int, int, int> Mallopt = (delegate* unmanaged<int, int, int>)Find("mallopt");

    /// <summary>Gives the gaps between what is in use back to the system.</summary>
    public static void Trim()
    {
        if (MallocTrim is not null)
            MallocTrim(0);
    }

    /// <summary>
    /// Left to itself, the heap learns from the first large picture to keep up to 64 MB in store for each thread, where no
    /// trimming reaches them.
    /// </summary>
    internal static void KeepLittleInStore()
    {
        if (Mallopt is null)
            return;
        Mallopt(MmapThreshold, Megabyte);
        Mallopt(TrimThreshold, 2 * Megabyte);
    }

    static IntPtr Find(string function) =>
        NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out var address) ? address : 0;
}
