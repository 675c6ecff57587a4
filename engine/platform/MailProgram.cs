using System.ComponentModel;

namespace Ostrel;

/// <summary>Hands letters to the program that the user writes them with.</summary>
public static class MailProgram
{
    private const string Helper = "xdg-email";

    // Somebody waits for the answer; but where there is no mail program, the helper tries browsers for some seconds before it gives up.
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(8);

    static MailProgram() => Engine.OnReset(() => Command = null);

    /// <summary>Takes the place of the desktop's helper in tests.</summary>
    public static string? Command { get; set; }

    public static async Task<LetterResult> Open(Letter letter)
    {
        if ((Command ?? (Platform.IsOnDesktop && OperatingSystem.IsLinux() ? Helper : null)) is { } command)
        {
            try
            {
                return await DesktopHelper.Run(command, Arguments(letter), _patience) ? LetterResult.Opened : LetterResult.Failed;
            }
            catch (Win32Exception)
            {
                // There is no such helper.
            }
        }

        var address = $"mailto:{letter.Addressee}?subject={Uri.EscapeDataString(letter.Subject)}&body={Uri.EscapeDataString(letter.Text)}";
        return !Platform.Open(address) ? LetterResult.Failed : letter.File == null ? LetterResult.Opened : LetterResult.OpenedWithoutFile;
    }

    private static List<string> Arguments(Letter letter)
    {
        List<string> arguments = ["--utf8", "--subject", letter.Subject, "--body", letter.Text];
        if (letter.File != null)
            arguments.AddRange(["--attach", letter.File]);
        if (!string.IsNullOrEmpty(letter.Addressee))
            arguments.Add(letter.Addressee);
        return arguments;
    }
}
