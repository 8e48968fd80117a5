using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>
/// The X library ends the program at an error that nobody takes, such as the one that a graphics card without its drivers
/// brings. While this lives, the call that caused it fails instead.
/// </summary>
sealed unsafe partial class XErrors : IDisposable
{
    readonly delegate* unmanaged[Cdecl]<nint, nint, int> before;

    XErrors() => before = XSetErrorHandler(&Pass);

    /// <summary>Null where the window isn't the X server's.</summary>
    public static XErrors? Ignore() => SDL_GetCurrentVideoDriver() == "x11" ? new() : null;

    public void Dispose() => XSetErrorHandler(before);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Pass(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, int> XSetErrorHandler(
        delegate* unmanaged[Cdecl]<nint, nint, int> handler);
}
