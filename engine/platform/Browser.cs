using System.Collections.Concurrent;
using System.ComponentModel;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>Hands pages to the browser that the user has chosen, and says when there is none.</summary>
public static class Browser
{
    private const string Helper = "xdg-open";

    // It tries one browser after the other, on a busy machine for a while.
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(30);

    private static readonly ConcurrentQueue<string> _unopened = new();

    static Browser() => Engine.OnReset(() =>
    {
        (Command, Missing, Asking) = (null, null, Task.CompletedTask);
        _unopened.Clear();
    });

    /// <summary>Nobody took this page. Comes in a later frame, on the main thread.</summary>
    public static event Action<string>? Missing;

    /// <summary>Takes the place of the desktop's helper in tests.</summary>
    public static string? Command { get; set; }

    /// <summary>Done when the last page that was asked for has been taken or missed.</summary>
    internal static Task Asking { get; private set; } = Task.CompletedTask;

    /// <returns>Whether somebody was asked: the answer may take seconds.</returns>
    internal static bool Open(string address)
    {
        if ((Command ?? (Platform.IsOnDesktop && OperatingSystem.IsLinux() ? Helper : null)) is not { } command)
            return Platform.IsOnDesktop && SDL_OpenURL(address);
        Asking = Task.Run(async () =>
        {
            try
            {
                if (!await DesktopHelper.Run(command, [address], _patience))
                    Miss(address);
            }
            catch (Win32Exception)
            {
                // There is no such helper.
                Miss(address);
            }
        });
        return true;
    }

    /// <summary>Any thread.</summary>
    internal static void Miss(string address) => _unopened.Enqueue(address);

    internal static void Update()
    {
        while (_unopened.TryDequeue(out var address))
            Missing?.Invoke(address);
    }
}
