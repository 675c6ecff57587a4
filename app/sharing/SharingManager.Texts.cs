using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What is said with a picture or a link.
public sealed partial class SharingManager
{
    private const string Table = "share", Link = "%{RT_SHARE_URL}";

    // By name: some of the screens come later.
    private static readonly Dictionary<string, string> _prefixes = new()
    {
        [nameof(SharingCalendarState)] = "SHARING_CALENDAR",
        [nameof(SharingVisibleTonightState)] = "SHARING_VISIBLE_TONIGHT",
        ["NewsFeedState"] = "SHARING_NEWSFEED",
        ["NewsInfoCardState"] = "SHARING_NEWS",
        [nameof(SharingEventInfoCardState)] = "SHARING_EVENT",
        [nameof(SharingObjectInfoCardState)] = "SHARING_OBJECT",
        [nameof(SharingSkyCurveState)] = "SHARING_SKY",
        ["PhotoViewState"] = "SHARING_GALLERY",
    };

    /// <summary>The address of our own page; empty without one.</summary>
    public static string ShareUrlOfProgram => Edition.Text("shareURL");

    public static string PanelStatePrefix(IPanelState? state) =>
        state == null ? "SHARING_SKY" : _prefixes.GetValueOrDefault(state.GetType().Name, "");

    public static string Message(IPanelState? state)
    {
        var text = Text(state, "_MESSAGE");
        if (state is not IPhotoMoment { Moment: var moment })
            return text;
        var date = new AstroDate(moment.Jd, moment.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        return text.Replace("%{RT_LOCATION}", moment.Location?.FormatLocation(), StringComparison.Ordinal)
            .Replace("%{RT_DATETIME}", AstroDateFormatter.Format(date, DateTimeFormatterStyle.Medium, DateTimeFormatterStyle.Short), StringComparison.Ordinal);
    }

    public static string Subject(IPanelState? state) => Text(state, "_SUBJECT");
    public static string Tag(IPanelState? state) => Text(state, "_TAG");

    public static string Url(IPanelState? state) => Text(state, "_GOOGLE_URL").Replace(Link, ShareUrlOfProgram, StringComparison.Ordinal);

    public static string GetTitleForImage(IPanelState? state) => state switch
    {
        null => Localization.Localize("SHARING_CALENDAR_VISIBILITY_TITLE", Table),
        ISharingState { SharingTitle: { Length: > 0 } title } => title,
        _ => "title",
    };

    private static string Text(IPanelState? state, string suffix) =>
        ProductNameIdentifier.ReplaceAppName(Localization.Localize(PanelStatePrefix(state) + suffix, Table));
}
