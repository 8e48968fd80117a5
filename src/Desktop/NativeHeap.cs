using System.Runtime.InteropServices;

namespace Harbinet.Desktop;

/// <summary>
/// Pictures live in the C library's heap. On Linux that keeps what is freed, for each thread apart, and a resized window
/// leaves hundreds of megabytes of it behind.
/// </summary>
sealed unsafe class NativeHeap
{
    const long MillisecondsBetween = 2000;

    /// <summary>Null where the C library has no such function, and no need for it.</summary>
    readonly delegate* unmanaged<nuint, int> trim =
        NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var address) ? (delegate* unmanaged<nuint, int>)address : null;

    long next;

    /// <summary>Gives freed memory back to the system, every few seconds.</summary>
    public void TrimWhenDue()
    {
        if (trim is null || Environment.TickCount64 < next)
            return;
        next = Environment.TickCount64 + MillisecondsBetween;
        trim(0);
    }
}
