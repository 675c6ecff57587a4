using System.Text;

namespace Ostrel;

/// <summary>What tells the user's desktop of the program: which links it opens, and whether it is to start at login.</summary>
/// <remarks>Written by the usual profile only, and anew when the program's folder was moved. Usable from any thread.</remarks>
public static class DesktopEntries
{
    /// <summary>Of the file, and by it the desktop knows the program's messages.</summary>
    public const string Name = "tavoro";

    /// <summary>The program's sign.</summary>
    public const string IconFile = "interface/tavoro.png";

    private const string Special = " \t\n\"'\\><~|&;$*?#()`";
    private static readonly Lock _lock = new();

    private static string Home => Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);

    private static bool AreWanted => Platform.IsAtHome && OperatingSystem.IsLinux() && Home.Length > 0;

    /// <summary>From now on links with this scheme open the program, unless the user has chosen another one for them.</summary>
    public static void RegisterScheme(string scheme)
    {
        if (!AreWanted)
            return;
        var type = $"x-scheme-handler/{scheme}";
        Write(Path.Combine(Folder("XDG_DATA_HOME", ".local/share"), "applications", Name + ".desktop"),
            Entry("%u", $"MimeType={type};\nNoDisplay=true\nStartupNotify=true\n"));
        Change(Path.Combine(Folder("XDG_CONFIG_HOME", ".config"), "mimeapps.list"), text => WithDefault(text, type, Name + ".desktop"));
    }

    /// <summary>Whether the program waits in the background from each login on.</summary>
    public static void StartAtLogin(bool starts)
    {
        if (!AreWanted)
            return;
        var path = Path.Combine(Folder("XDG_CONFIG_HOME", ".config"), "autostart", Name + "-reminders.desktop");
        if (starts)
            Write(path, Entry(Background.Option, "X-GNOME-Autostart-enabled=true\n"));
        else
            Change(path, static _ => null);
    }

    /// <summary>One argument of a command, as desktop entries want it.</summary>
    internal static string Escape(string argument)
    {
        var text = new StringBuilder(argument.Replace("%", "%%"));
        if (argument.AsSpan().IndexOfAny(Special) < 0)
            return text.ToString();
        // First for the command, then for the file.
        foreach (var sign in "\\\"`$")
            text.Replace(sign.ToString(), "\\" + sign);
        return text.Insert(0, '"').Append('"').Replace("\\", "\\\\").Replace("\n", "\\n").Replace("\t", "\\t").ToString();
    }

    /// <summary>The user's list with this program for a type that had none.</summary>
    internal static string WithDefault(string? text, string type, string entry)
    {
        const string Section = "[Default Applications]";
        var lines = (text ?? "").TrimEnd('\n').Split('\n').ToList();
        var start = lines.FindIndex(line => line.Trim() == Section);
        if (start < 0)
            return $"{text?.TrimEnd('\n')}{(string.IsNullOrWhiteSpace(text) ? "" : "\n\n")}{Section}\n{type}={entry}\n";
        var end = lines.FindIndex(start + 1, line => line.StartsWith('['));
        if (end < 0)
            end = lines.Count;
        if (lines.FindIndex(start, end - start, line => line.Split('=')[0].Trim() == type) >= 0)
            return text!;
        lines.Insert(start + 1, $"{type}={entry}");
        return string.Join('\n', lines) + "\n";
    }

    private static string Entry(string argument, string rest)
    {
        var program = Escape(PlainPath(Program()));
        // The desktop doesn't know where a runtime lies that only the terminal was told of.
        if (Environment.GetEnvironmentVariable("DOTNET_ROOT") is { Length: > 0 } runtime)
            program = $"env {Escape("DOTNET_ROOT=" + runtime)} {program}";
        return $"[Desktop Entry]\nType=Application\nName=Tavoro\nExec={program} {argument}\nIcon={Folders.Locate(IconFile)?.Replace("\\", "\\\\")}\n{rest}";
    }

    /// <summary>Some openers can't read quotes: a program whose path needs them gets a link beside the user's settings.</summary>
    private static string PlainPath(string program)
    {
        if (Escape(program) == program)
            return program;
        var link = Path.Combine(Folders.Persistent, "program");
        try
        {
            if (new FileInfo(link).LinkTarget != program)
            {
                File.Delete(link);
                File.CreateSymbolicLink(link, program);
            }

            return link;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{link} can't be made: {e.Message}");
            return program;
        }
    }

    internal static string Program() => Path.Combine(AppContext.BaseDirectory, "Tavoro");

    private static string Folder(string variable, string usual) =>
        Environment.GetEnvironmentVariable(variable) is { } set && Path.IsPathRooted(set) ? set : Path.Combine(Home, usual);

    private static void Write(string path, string text) => Change(path, _ => text);

    /// <param name="path">Where the file is, or will be.</param>
    /// <param name="change">From null when there is none; to null when there shall be none.</param>
    private static void Change(string path, Func<string?, string?> change)
    {
        try
        {
            lock (_lock)
            {
                // The user may keep the file elsewhere, behind a link.
                var isThere = File.Exists(path);
                if (isThere)
                    path = File.ResolveLinkTarget(path, returnFinalTarget: true)?.FullName ?? path;
                var before = isThere ? File.ReadAllText(path) : null;
                var after = change(before);
                if (after == before)
                    return;
                if (after == null)
                    File.Delete(path);
                else
                    AtomicFile.Write(path, after);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} stays as it is: {e.Message}");
        }
    }
}
