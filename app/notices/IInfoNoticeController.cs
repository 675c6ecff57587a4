namespace Ostrel.NoctovaPro;

/// <summary>Shows short notices that go by themselves, one at a time.</summary>
public interface IInfoNoticeController
{
    /// <param name="sourceControl">
    /// What the notice belongs to. Without it one stands under the time machine, or at the lower edge of the screen that covers it.
    /// </param>
    /// <param name="needRefresh">The same notice, if it is showing, stays longer.</param>
    /// <param name="completion">Comes when it has gone.</param>
    /// <param name="secondsToFind">It stays so much longer than reading takes: for what comes unasked while people look elsewhere.</param>
    void Show(InfoNoticeType infoNoticeType, string message, Control? sourceControl, bool needRefresh, Action? completion, float secondsToFind = 0);

    /// <summary>One that still waits is never shown.</summary>
    void Hide(InfoNoticeType infoNoticeType, string message, bool immediately);

    bool IsShowing { get; }

    /// <summary>How far a notice of the main screen reaches down from the top, in points; 0 while there is none.</summary>
    float CalculateDisplayArea();
}
