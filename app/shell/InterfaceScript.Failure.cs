namespace Ostrel.NoctovaPro;

// Whatever the user sets is kept, or the user knows that it isn't.
public sealed partial class InterfaceScript
{
    private Exception? _toldFailure;
    private bool _isSkySeen;

    /// <summary>Each once: at the start as soon as the sky is seen, and later, when a disk has become full, wherever the user is.</summary>
    private void TellFailure()
    {
        _isSkySeen |= !_firstUpdate && IsMainScreenInteractive;
        if (Folders.Failure is not { } reason || reason == _toldFailure || !_isSkySeen
            || ServiceInitializer.Instance<IInfoNoticeController>() is not { } notices)
            return;
        _toldFailure = reason;
        var text = Localization.Localize(AtomicFile.IsFull(reason) ? "PROFILE_NOT_STORED_DISK_FULL" : "PROFILE_NOT_STORED")
            .Replace("%{RT_FOLDER}", Folders.PersistentOfUser, StringComparison.Ordinal);
        notices.Show(InfoNoticeType.MainScreen, text, IsMainScreenInteractive ? MainScreenControls.TimeMachine : null, needRefresh: false, null);
    }
}
