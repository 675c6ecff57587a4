namespace Ostrel.NoctovaPro;

/// <summary>Says beside a control what can't be done with a photo, and why.</summary>
internal static class PhotoNotices
{
    public static void Tell(string key, Control beside) => ServiceInitializer.Instance<IInfoNoticeController>()?
        .Show(InfoNoticeType.ButtonDescription, Localization.Localize(key), beside, needRefresh: true, null);

    /// <summary>The disk has refused a change.</summary>
    public static void TellFailure(Exception e, Control beside)
    {
        Log.Error($"A photo can't be changed: {e.Message}");
        Tell(AtomicFile.IsFull(e) ? "PHOTO_NOT_STORED_DISK_FULL" : "PHOTO_NOT_STORED", beside);
    }
}
