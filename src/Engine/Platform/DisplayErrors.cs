using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Vorna.Engine;

/// <summary>
/// The X display tells programs of requests that came to nothing, such as a text for another program that asked for the clipboard and is gone by now.
/// Left alone, its library ends the whole program for it.
/// </summary>
static unsafe partial class DisplayErrors
{
    /// <summary>After the first window has come, as the libraries for it have been loaded by then.</summary>
    public static void Survive()
    {
        if (OperatingSystem.IsLinux() && SDL3.SDL_GetCurrentVideoDriver() == "x11")
            SetHandler(&Note);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Note(nint display, Error* error)
    {
        Log.Info($"the display refused request {error->Request} with {error->Code}");
        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, Error*, int> handler);

    [StructLayout(LayoutKind.Sequential)]
    struct Error
    {
        public int Type;
        public nint Display, Resource, Serial;
        public byte Code, Request, Part;
    }
}
