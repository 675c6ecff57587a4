using System.Text;

namespace Ostrel;

// Letters, also those to us.
public sealed partial class Sharing
{
    private const string Support = "support.txt", Subject = "Support";

    /// <summary>Where letters to us go; empty in an edition without support.</summary>
    public static string SupportAddress => Edition.Text("supportAddress");

    /// <summary>Opens a letter.</summary>
    /// <param name="attachmentPath">Null for a letter without a file.</param>
    public async void ShareEmail(string message, string? attachmentPath, string subject, string? addressee)
    {
        Log.Info("ShareEmailInstance: " + subject);
        var isOpened = await MailProgram.Open(new(addressee, subject, message, attachmentPath)) != LetterResult.Failed;
        if (!isOpened)
            Sheet?.TellNoMailProgram(message);
        Finish(SharingMode.Email, isOpened ? SharingResult.Success : SharingResult.Error);
    }

    /// <summary>Opens a letter to us that describes the machine.</summary>
    /// <param name="address">The support address when null.</param>
    /// <param name="attachmentMessage">Stands only in the file that goes with it.</param>
    public void SendFeedback(string? address, string message, string attachmentMessage)
    {
        var device = Device.GetDeviceDescription();
        var text = $"{device}\n{message}";
        var path = Path.Combine(Paths.TemporaryCachePath, Support);
        var isWritten = Utils.WriteAllTextSafe(path, Convert.ToBase64String(Encoding.UTF8.GetBytes($"{device}\n{text}\n{attachmentMessage}")));
        ShareEmail($"\n\n----------\n{Sheet?.SupportMessage}\n\n{text}",
            isWritten ? path : null, Subject, address ?? SupportAddress);
    }
}
