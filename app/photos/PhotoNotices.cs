namespace Ostrel.NoctovaPro;

/// <summary>Says beside a control what can't be done with a photo, and why.</summary>
internal static class PhotoNotices
{
    /// <param name="gone">Comes when it has left the screen.</param>
    public static void Tell(string key, Control beside, Action? gone = null) => ServiceInitializer.Instance<IInfoNoticeController>()?
        .Show(InfoNoticeType.ButtonDescription, Localization.Localize(key), beside, needRefresh: true, gone);

    public static void Hide(string key, bool immediately = false) => ServiceInitializer.Instance<IInfoNoticeController>()?
        .Hide(InfoNoticeType.ButtonDescription, Localization.Localize(key), immediately);

    /// <summary>The disk has refused a change.</summary>
    /// <param name="beside">Null when the user has gone to another screen since.</param>
    public static void TellFailure(Exception e, Control? beside)
    {
        Log.Error($"A photo can't be changed: {e.Message}");
        var key = AtomicFile.IsFull(e) ? "PHOTO_NOT_STORED_DISK_FULL" : "PHOTO_NOT_STORED";
        if (beside != null)
            Tell(key, beside);
        else
            ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen, Localization.Localize(key), null, needRefresh: true, null);
    }
}
