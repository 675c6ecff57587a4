namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Says that the machine doesn't know where it is, where the user sees it: under the time machine, or beside the button that was pressed.</summary>
internal static class LocationNotice
{
    public static void Show(LocationError error, InfoNoticeType type, Control source)
    {
        if (error is not (LocationError.UnableToDetermine or LocationError.TimeOut))
            return;
        ServiceInitializer.Instance<IInfoNoticeController>()?.Show(type, Text(error), source, needRefresh: false, null);
    }

    public static void Hide(LocationError error, InfoNoticeType type) =>
        ServiceInitializer.Instance<IInfoNoticeController>()?.Hide(type, Text(error), immediately: true);

    private static string Text(LocationError error) =>
        Localization.Localize(error == LocationError.TimeOut ? "INFO_NOTICE_LOCATION_TIMEOUT" : "INFO_NOTICE_LOCATION_UNKNOWN");
}
