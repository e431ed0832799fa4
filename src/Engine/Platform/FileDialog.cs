using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vorna.Engine;

/// <summary>The system's own file dialog. It answers on a thread of its own.</summary>
sealed unsafe class FileDialog
{
    readonly TaskCompletionSource<FileAnswer> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly nint name, pattern, filter;

    FileDialog(string kind, IEnumerable<string> endings)
    {
        (name, pattern) = (Marshal.StringToCoTaskMemUTF8(kind), Marshal.StringToCoTaskMemUTF8(string.Join(';', endings)));
        filter = Marshal.AllocHGlobal(sizeof(SDL_DialogFileFilter));
        *(SDL_DialogFileFilter*)filter = new SDL_DialogFileFilter { name = (byte*)name, pattern = (byte*)pattern };
    }

    public static Task<FileAnswer> OpenAsync(SDL_Window* window, string kind, IEnumerable<string> endings)
    {
        var dialog = new FileDialog(kind, endings);
        SDL_ShowOpenFileDialog(&Take, GCHandle.ToIntPtr(GCHandle.Alloc(dialog)), window, (SDL_DialogFileFilter*)dialog.filter, 1, (byte*)null, false);
        return dialog.answer.Task;
    }

    /// <summary>No list means that there is no dialog, an empty one that nothing was chosen.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Take(nint owner, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(owner);
        var dialog = (FileDialog)handle.Target!;
        handle.Free();
        Marshal.FreeCoTaskMem(dialog.name);
        Marshal.FreeCoTaskMem(dialog.pattern);
        Marshal.FreeHGlobal(dialog.filter);
        dialog.answer.SetResult(new FileAnswer(files != null, files == null ? null : Marshal.PtrToStringUTF8((nint)files[0])));
    }
}
