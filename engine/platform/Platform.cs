using static SDL.SDL3;

namespace Ostrel;

/// <summary>What the machine around the program offers. What it lacks answers quietly, so that nobody has to ask first.</summary>
public static class Platform
{
    private static readonly string[] _openable = ["http", "https", "mailto"];

    static Platform() => Engine.OnReset(() =>
    {
        Sensors.Clear();
        Cameras.Clear();
        Position.Clear();
        Notifications.Clear();
        Opener = OpenOutside;
        IsOnDesktop = IsAtHome = false;
        Link = null;
    });

    public static Sensors Sensors { get; } = new();
    public static Positioning Position { get; } = new();
    public static Notifications Notifications { get; } = new();

    public static CameraList Cameras { get; } = new();

    /// <summary>Factor by which the user wants texts enlarged. Desktops enlarge whole windows instead.</summary>
    public static float TextScale => 1;

    /// <summary>Hands an address to the program that the user has chosen for it. Tests set their own.</summary>
    public static Func<string, bool> Opener { get; set; } = OpenOutside;

    /// <summary>Set by a program that runs in a user's window. Without it sound, notices and addresses stay inside.</summary>
    public static bool IsOnDesktop { get; internal set; }

    /// <summary>The program has the user's usual profile for itself, so it may write to the desktop's own folders.</summary>
    internal static bool IsAtHome { get; set; }

    internal static string? Link { get; set; }

    /// <summary>The newest link that was to open the program. Each comes once; null when there is none.</summary>
    public static string? TakeLink()
    {
        var link = Link;
        Link = null;
        return link;
    }

    /// <summary>Opens a page or begins a letter. False for any other kind of address, which could start a program.</summary>
    /// <param name="program">Links that begin with this go to a program which is known and installed.</param>
    public static bool Open(string address, string? program = null)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri)
            || !(_openable.Contains(uri.Scheme) || (!uri.IsFile && uri.Scheme.Equals(program, StringComparison.OrdinalIgnoreCase))))
            return false;
        var passed = uri.Scheme == "mailto" ? Letter(uri.AbsoluteUri) : uri.AbsoluteUri;
        if (Opener(passed))
            return true;
        if (IsPage(passed))
            Browser.Miss(passed);
        return false;
    }

    /// <summary>A desktop has no page of settings for one program.</summary>
    public static bool OpenSettings() => false;

    /// <summary>Desktops have no say in it, or ask by themselves when a thing is used.</summary>
    public static bool Permission(Permission kind) => true;

    public static void Vibrate() { }

    /// <summary>For a window in the background, also a minimised one: its entry in the desktop's list of windows flashes until the user looks at it.</summary>
    public static void AskForAttention() => Engine.Window?.AskForAttention();

    internal static void Update()
    {
        Position.Update();
        Notifications.Update();
        Browser.Update();
    }

    /// <summary>With nothing but its address, subject and text: some programs would also attach any file that it names.</summary>
    private static string Letter(string address)
    {
        var parts = address.Split('?', 2);
        var fields = parts.Length == 1 ? [] : Array.FindAll(parts[1].Split('&'), static field =>
            field.StartsWith("subject=", StringComparison.OrdinalIgnoreCase) || field.StartsWith("body=", StringComparison.OrdinalIgnoreCase));
        return fields.Length == 0 ? parts[0] : $"{parts[0]}?{string.Join('&', fields)}";
    }

    private static bool OpenOutside(string address) => IsPage(address) ? Browser.Open(address) : IsOnDesktop && SDL_OpenURL(address);
    private static bool IsPage(string address) => address.StartsWith("http", StringComparison.Ordinal);
}
