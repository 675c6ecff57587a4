namespace Ostrel.NoctovaPro;

// Whatever the user sets is kept, or the user knows that it isn't.
public sealed partial class InterfaceScript
{
    private bool _hasToldFailure;

    /// <summary>Once in each run, as soon as the sky is seen: mostly at the start, but a disk may become full later.</summary>
    private void TellFailure()
    {
        if (_hasToldFailure || Folders.Failure is not { } reason || _firstUpdate || !IsMainScreenInteractive
            || ServiceInitializer.Instance<IInfoNoticeController>() is not { } notices)
            return;
        _hasToldFailure = true;
        var text = Localization.Localize(AtomicFile.IsFull(reason) ? "PROFILE_NOT_STORED_DISK_FULL" : "PROFILE_NOT_STORED")
            .Replace("%{RT_FOLDER}", Folders.PersistentOfUser, StringComparison.Ordinal);
        notices.Show(InfoNoticeType.MainScreen, text, MainScreenControls.TimeMachine, needRefresh: false, null);
    }
}
