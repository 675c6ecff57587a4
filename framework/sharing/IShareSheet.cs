namespace Ostrel;

/// <summary>What sharing needs of the interface, since desktops have no sheet of their own.</summary>
public interface IShareSheet
{
    /// <summary>Asks the writer of a letter to us to leave the description of the machine in it.</summary>
    string SupportMessage { get; }

    /// <param name="ended">Comes once, when the user is done or the sheet can't open.</param>
    void Open(ShareContent content, Action<SharingResult> ended);

    /// <summary>Says that no letter could be opened, and offers its text.</summary>
    void TellNoMailProgram(string text);
}
