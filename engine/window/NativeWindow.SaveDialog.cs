using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

// Where a picture is saved.
internal sealed unsafe partial class NativeWindow
{
    // It has to outlive the call.
    private static readonly SDL_DialogFileFilter* _pngFilter = MakeFilter();

    public Task<SaveAnswer> AskWhereToSave(string suggestion)
    {
        var answer = new TaskCompletionSource<SaveAnswer>(TaskCreationOptions.RunContinuationsAsynchronously);
        SDL_ShowSaveFileDialog(&Answer, GCHandle.ToIntPtr(GCHandle.Alloc(answer)), _window, _pngFilter, 1, suggestion);
        return answer.Task;
    }

    /// <summary>Comes on any thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Answer(nint user, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(user);
        var answer = (TaskCompletionSource<SaveAnswer>)handle.Target!;
        handle.Free();
        if (files == null)
            Log.Info($"The desktop doesn't ask where to save: {SDL_GetError()}");
        answer.TrySetResult(new(files != null, files == null ? null : Marshal.PtrToStringUTF8((nint)(*files))));
    }

    private static SDL_DialogFileFilter* MakeFilter()
    {
        var filter = (SDL_DialogFileFilter*)NativeMemory.AllocZeroed((nuint)sizeof(SDL_DialogFileFilter));
        filter->name = (byte*)Marshal.StringToCoTaskMemUTF8("PNG");
        filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8("png");
        return filter;
    }
}
