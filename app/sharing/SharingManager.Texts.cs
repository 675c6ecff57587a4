using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What is said with a picture or a link.
public sealed partial class SharingManager
{
    private const string Table = "share", Link = "%{RT_SHARE_URL}";

    /// <summary>The address of our own page; empty without one.</summary>
    public static string ShareUrlOfProgram => Edition.Text("shareURL");

    public static string PanelStatePrefix(IPanelState? state) => state switch
    {
        null or SharingSkyCurveState => "SHARING_SKY",
        SharingCalendarState => "SHARING_CALENDAR",
        SharingVisibleTonightState => "SHARING_VISIBLE_TONIGHT",
        NewsFeedState => "SHARING_NEWSFEED",
        NewsInfoCardState => "SHARING_NEWS",
        SharingEventInfoCardState => "SHARING_EVENT",
        SharingObjectInfoCardState => "SHARING_OBJECT",
        PhotoViewState => "SHARING_GALLERY",
        _ => "",
    };

    /// <param name="taken">Where and when a photo was taken; here and now unless it is given.</param>
    public static string Message(IPanelState? state, SkyParams? taken = null)
    {
        var text = Text(state, "_MESSAGE");
        if (state is not PhotoViewState || (taken ?? ServiceInitializer.Instance<ISkyCore>()?.SkyParamsProvider().Current) is not { } moment)
            return text;
        var date = new AstroDate(moment.Jd, moment.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        var time = AstroDateFormatter.FormatMoment(date, DateTimeFormatterStyle.Medium, DateTimeFormatterStyle.Short);
        return text.Replace("%{RT_LOCATION}", moment.Location?.FormatLocation(), StringComparison.Ordinal)
            .Replace("%{RT_DATETIME}", time, StringComparison.Ordinal);
    }

    public static string Subject(IPanelState? state) => Text(state, "_SUBJECT");
    public static string Tag(IPanelState? state) => Text(state, "_TAG");

    /// <summary>An article's own address, or that of our page; empty without one.</summary>
    public static string Url(IPanelState? state) => state is NewsInfoCardState { NewsFeedItem: var article }
        ? article.ShareURL ?? ""
        : Text(state, "_GOOGLE_URL").Replace(Link, ShareUrlOfProgram, StringComparison.Ordinal);

    public static string GetTitleForImage(IPanelState? state) => state switch
    {
        null => Localization.Localize("SHARING_CALENDAR_VISIBILITY_TITLE", Table),
        ISharingState { SharingTitle: { Length: > 0 } title } => title,
        _ => "title",
    };

    /// <summary>Photos are named after their moment: "Tavoro 2027-08-12 23.40".</summary>
    private static string? NameOf(SkyParams? taken)
    {
        if (taken is not { } photo)
            return null;
        var date = new AstroDate(photo.Jd, photo.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        return string.Create(CultureInfo.InvariantCulture,
            $"{ProductNameIdentifier.ProductNameInApp} {date.Year:0000}-{date.Month:00}-{date.Day:00} {date.Hour:00}.{date.Minute:00}");
    }

    private static string Text(IPanelState? state, string suffix) =>
        ProductNameIdentifier.ReplaceAppName(Localization.Localize(PanelStatePrefix(state) + suffix, Table));
}
