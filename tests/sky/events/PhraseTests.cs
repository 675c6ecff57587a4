using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>How times are told in London, in English, by a clock of 24 hours.</summary>
public sealed class PhraseTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo _london = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");

    private readonly Stage _stage = new(draw: false);

    public PhraseTests()
    {
        Dispatcher.Instance!.Ensure();
        SystemCulture.Use(CultureInfo.GetCultureInfo("en-GB"));
        Localization.SetCustomLanguageAndRegion("en", null);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>31 October 2027 has 25 hours.</summary>
    [Theory]
    [InlineData("2027-10-31 12:00", "2027-11-01 06:52", "Rise: {Tomorrow, 6:52}")]
    [InlineData("2027-10-31 00:30", "2027-10-31 06:50", "Rise: {Today, 6:50}")]
    [InlineData("2027-10-30 12:00", "2027-11-01 06:52", "Rise: {1/11, 6:52}")]
    [InlineData("2026-10-30 12:00", "2027-11-01 06:52", "Rise: {1/11/2027, 6:52}")]
    [InlineData("2026-10-30 12:00", null, "Always below the horizon")]
    public void The_next_rise_is_named_by_its_day(string now, string? rise, string phrase)
    {
        var start = rise == null ? default : At(rise);
        var info = TimePhraseFactory.ObjectCellDateTimePhrase(CalendarEventType.Rise, start, At(now));
        Assert.Equal(phrase, Links(info.Text));
        Assert.Equal(rise == null ? [] : [start], info.ParamByIndex);
    }

    [Theory]
    [InlineData("2027-08-01 12:00", "2027-08-02 09:03:35", "2027-08-02 10:59:30", false, "2 Aug, {9:03} – {10:59}")]
    [InlineData("2026-08-01 12:00", "2027-08-02 09:03:35", "2027-08-02 10:59:30", false, "2 Aug 2027, {9:03} – {10:59}")]
    [InlineData("2027-08-01 12:00", "2027-08-02 09:03", "2027-08-02 09:17", false, "{2 Aug, 9:03}")]
    [InlineData("2027-07-01 12:00", "2027-07-17 00:00", "2027-08-24 23:59", true, "{17 Jul} – {24 Aug}")]
    [InlineData("2027-07-01 12:00", "2027-07-17 00:00", "2027-07-17 23:59", true, "{17 Jul}")]
    [InlineData("2027-07-01 12:00", "2027-07-17 00:00", "2027-07-19 00:00", false, "{17 Jul}")]
    public void An_event_is_told_as_it_is_long(string now, string start, string end, bool dayOnly, string phrase)
    {
        var info = TimePhraseFactory.EventCellDatePhrase(At(start).Jd, At(end).Jd, At(now), dayOnly, compact: false, compactTag: false);
        Assert.Equal(phrase, Links(info.Text));
        Assert.Equal(phrase.Count(static c => c == '{'), info.ParamByIndex.Length);
        Assert.Equal(At(start), info.ParamByIndex[0]);
    }

    /// <summary>From noon to noon, where the Sun doesn't rise.</summary>
    [Theory]
    [InlineData("2027-12-22 11:00", "{12:00} – {11:00}")]
    [InlineData("2027-12-22 12:00", "Always above the horizon")]
    public void What_is_seen_all_through_a_polar_night_is_told_in_words(string end, string phrase) => Assert.Equal(phrase, Links(
        TimePhraseFactory.EventCellDatePhrase(At("2027-12-21 12:00").Jd, At(end).Jd, At("2027-12-21 12:00"), false, false, false, isDayKnown: true).Text));

    /// <summary>A list of one night names its date above.</summary>
    [Theory]
    [InlineData(false, "2 Aug, partial here: 42% at {10:00}")]
    [InlineData(true, "Partial here: 42% of the Sun covered at {10:00}")]
    public void A_partial_eclipse_tells_its_day_only_where_it_is_not_known(bool isDayKnown, string phrase)
    {
        var (from, to) = (At("2027-08-02 09:03").Jd, At("2027-08-02 10:59").Jd);
        EventHere here = new(new(CalendarEventType.TotalSolarEclipse, from, to, null), DoubleRange.CreateFromBounds(from, to), At("2027-08-02 10:00").Jd)
        {
            Covered = 0.42,
            CoveredAt = At("2027-08-02 10:00").Jd,
        };
        Assert.Equal(phrase, Links(TimePhraseFactory.EventCellHerePhrase(here, At("2027-08-01 12:00"), false, false, isDayKnown).Text));
    }

    /// <summary>Near the edge of the path it is dark for some seconds.</summary>
    [Theory]
    [InlineData(false, "10:01:58", "10:08:18", "Total: {10:01} – {10:08}")]
    [InlineData(false, "10:01:10", "10:01:40", "Total: {10:01}")]
    [InlineData(true, "10:01:58", "10:08:18", "Ring of fire: {10:01} – {10:08}")]
    public void A_card_tells_when_the_Sun_is_covered(bool isRing, string from, string to, string phrase)
    {
        var hours = DoubleRange.CreateFromBounds(At("2027-08-02 09:03").Jd, At("2027-08-02 10:59").Jd);
        var inside = DoubleRange.CreateFromBounds(At("2027-08-02 " + from).Jd, At("2027-08-02 " + to).Jd);
        EventHere here = new(new(CalendarEventType.TotalSolarEclipse, hours.Low, hours.High, null), hours, At("2027-08-02 10:05").Jd)
        {
            Whole = isRing ? null : inside,
            Ring = isRing ? inside : null,
        };
        var told = TimePhraseFactory.EclipseHerePhrase(here, At("2027-08-01 12:00"), 2)!.Value;
        Assert.Equal((phrase, phrase.Count(static c => c == '{')), (Links(told.Text), told.ParamByIndex.Length));
    }

    [Theory]
    [InlineData("2027-06-02 00:00", "1 Jun, {20:00} – {23:59}")]
    [InlineData("2027-06-02 01:00", "1 Jun, {20:00} – 2 Jun, {1:00}")]
    public void A_span_that_ends_at_midnight_is_of_one_day(string end, string phrase) =>
        Assert.Equal(phrase,
            Links(TimePhraseFactory.ObjectCellDateTimeIntervalPhrase(At("2027-06-01 20:00"), At(end), At("2027-06-01 12:00"), compactTag: false).Text));

    /// <summary>The last night of October has an hour more: what comes in it is still of that day.</summary>
    [Fact]
    public void A_card_names_the_second_day_only_where_there_is_one()
    {
        var now = At("2027-10-01 12:00");
        string Phrase(string end) =>
            Links(TimePhraseFactory.EventCardPhrase(DoubleRange.CreateFromBounds(At("2027-10-31 20:00").Jd, At(end).Jd),
                now, false, "Here: ", "TextColor", false).Text);
        Assert.EndsWith("Here: </color>31 Oct, {20:00} – {23:30}", Phrase("2027-10-31 23:30"));
        Assert.EndsWith("Here: </color>{31 Oct, 20:00} – {1 Nov, 0:30}", Phrase("2027-11-01 00:30"));
        var evening = DoubleRange.CreateFromBounds(At("2027-10-31 20:00").Jd, At("2027-10-31 23:30").Jd);
        Assert.Equal("Seen 31 Oct, 20:00 – 23:30", TimePhraseFactory.EventCardSharingPhrase(evening, now, false, "Seen ", isYearKnown: true));
        Assert.Equal("Seen 31 Oct 2027, 20:00 – 23:30", TimePhraseFactory.EventCardSharingPhrase(evening, now, false, "Seen ", isYearKnown: false));
    }

    [Theory]
    [InlineData("%{RT_DATE} at %{RT_TIME}.", "5 May at 10:00.")]
    [InlineData("%{RT_TIME}, %{RT_DATE}", "10:00, 5 May")]
    [InlineData("DATE_TIME", "5 May10:00")]
    [InlineData("on %{RT_DATE} then", "10:005 May then")]
    [InlineData("%{RT_DATE}\n%{RT_TIME}", "5 May10:00")]
    [InlineData(null, "")]
    public void The_order_is_the_templates(string? template, string phrase) =>
        Assert.Equal(phrase, new RtDateTime(template, new Message("5 May"), new Message("10:00")).Phrase());

    /// <summary>Read by a person: the next rise, tomorrow and on a later day; an eclipse of this year and of another; days; a night; and noon.</summary>
    [Theory]
    [InlineData("en", 24, "Rise: {Tomorrow, 6:52} | Set: {11/11, 16:52} | 2 Aug, {9:03} – {10:59} | "
        + "2 Aug 2027, {9:03} – {10:59} | {17 Jul} – {1 Aug} | 1 Jun, {20:00} – 2 Jun, {1:00} | 12")]
    [InlineData("en", 12, "Rise: {Tomorrow, 6:52 AM} | Set: {11/11, 4:52 PM} | 2 Aug, {9:03 AM} – {10:59 AM} | "
        + "2 Aug 2027, {9:03 AM} – {10:59 AM} | {17 Jul} – {1 Aug} | 1 Jun, {8:00 PM} – 2 Jun, {1:00 AM} | 12 PM")]
    [InlineData("de", 24, "Aufgang: {morgen, 06:52} | Untergang: {11.11., 16:52} | 2. Aug., {09:03}–{10:59} | "
        + "2. Aug. 2027, {09:03}–{10:59} | {17. Juli} – {1. Aug.} | 1. Juni, {20:00} – 2. Juni, {01:00} | 12")]
    [InlineData("de", 12, "Aufgang: {morgen, 6:52 AM} | Untergang: {11.11., 4:52 PM} | 2. Aug., {9:03 AM}–{10:59 AM} | "
        + "2. Aug. 2027, {9:03 AM}–{10:59 AM} | {17. Juli} – {1. Aug.} | 1. Juni, {8:00 PM} – 2. Juni, {1:00 AM} | 12 PM")]
    [InlineData("es", 24, "Salida: {mañana, 6:52} | Puesta: {11/11, 16:52} | 2 ago, {9:03} – {10:59} | "
        + "2 ago 2027, {9:03} – {10:59} | {17 jul} – {1 ago} | 1 jun, {20:00} – 2 jun, {1:00} | 12")]
    [InlineData("es", 12, "Salida: {mañana, 6:52 a. m.} | Puesta: {11/11, 4:52 p. m.} | 2 ago, {9:03 a. m.} – {10:59 a. m.} | "
        + "2 ago 2027, {9:03 a. m.} – {10:59 a. m.} | {17 jul} – {1 ago} | 1 jun, {8:00 p. m.} – 2 jun, {1:00 a. m.} | 12 p. m.")]
    [InlineData("fr", 24, "Lever : {demain à 06:52} | Coucher : {11/11 à 16:52} | 2 août, {09:03} – {10:59} | "
        + "2 août 2027, {09:03} – {10:59} | {17 juil.} – {1er août} | 1er juin, {20:00} – 2 juin, {01:00} | 12")]
    [InlineData("fr", 12, "Lever : {demain à 6:52 AM} | Coucher : {11/11 à 4:52 PM} | 2 août, {9:03 AM} – {10:59 AM} | "
        + "2 août 2027, {9:03 AM} – {10:59 AM} | {17 juil.} – {1er août} | 1er juin, {8:00 PM} – 2 juin, {1:00 AM} | 12 PM")]
    [InlineData("it", 24, "Sorge: {domani, 06:52} | Tramonta: {11/11, 16:52} | 2 ago, {09:03} – {10:59} | "
        + "2 ago 2027, {09:03} – {10:59} | {17 lug} – {1 ago} | 1 giu, {20:00} – 2 giu, {01:00} | 12")]
    [InlineData("it", 12, "Sorge: {domani, 6:52 AM} | Tramonta: {11/11, 4:52 PM} | 2 ago, {9:03 AM} – {10:59 AM} | "
        + "2 ago 2027, {9:03 AM} – {10:59 AM} | {17 lug} – {1 ago} | 1 giu, {8:00 PM} – 2 giu, {1:00 AM} | 12 PM")]
    [InlineData("ja", 24, "出：{明日 6:52} | 入り：{11/11 16:52} | 8月2日 {9:03}〜{10:59} | "
        + "2027年8月2日 {9:03}〜{10:59} | {7月17日}〜{8月1日} | 6月1日 {20:00}〜6月2日 {1:00} | 12")]
    [InlineData("ja", 12, "出：{明日 午前6:52} | 入り：{11/11 午後4:52} | 8月2日 {午前9:03}〜{午前10:59} | "
        + "2027年8月2日 {午前9:03}〜{午前10:59} | {7月17日}〜{8月1日} | 6月1日 {午後8:00}〜6月2日 {午前1:00} | 午後0時")]
    [InlineData("ko", 24, "뜨는 시각: {내일 6:52} | 지는 시각: {11. 11. 16:52} | 8월 2일 {9:03}~{10:59} | "
        + "2027년 8월 2일 {9:03}~{10:59} | {7월 17일} ~ {8월 1일} | 6월 1일 {20:00} ~ 6월 2일 {1:00} | 12")]
    [InlineData("ko", 12, "뜨는 시각: {내일 오전 6:52} | 지는 시각: {11. 11. 오후 4:52} | 8월 2일 {오전 9:03}~{오전 10:59} | "
        + "2027년 8월 2일 {오전 9:03}~{오전 10:59} | {7월 17일} ~ {8월 1일} | 6월 1일 {오후 8:00} ~ 6월 2일 {오전 1:00} | 오후 12시")]
    [InlineData("nl", 24, "Opkomst: {morgen om 06:52} | Ondergang: {11-11 om 16:52} | 2 aug, {09:03} – {10:59} | "
        + "2 aug 2027, {09:03} – {10:59} | {17 jul} – {1 aug} | 1 jun, {20:00} – 2 jun, {01:00} | 12")]
    [InlineData("nl", 12, "Opkomst: {morgen om 6:52 a.m.} | Ondergang: {11-11 om 4:52 p.m.} | 2 aug, {9:03 a.m.} – {10:59 a.m.} | "
        + "2 aug 2027, {9:03 a.m.} – {10:59 a.m.} | {17 jul} – {1 aug} | 1 jun, {8:00 p.m.} – 2 jun, {1:00 a.m.} | 12 p.m.")]
    [InlineData("pt", 24, "Nasce: {amanhã, 06:52} | Põe-se: {11/11, 16:52} | 2 de ago., {09:03} – {10:59} | "
        + "2 de ago. de 2027, {09:03} – {10:59} | {17 de jul.} – {1º de ago.} | 1º de jun., {20:00} – 2 de jun., {01:00} | 12")]
    [InlineData("pt", 12, "Nasce: {amanhã, 6:52 AM} | Põe-se: {11/11, 4:52 PM} | 2 de ago., {9:03 AM} – {10:59 AM} | "
        + "2 de ago. de 2027, {9:03 AM} – {10:59 AM} | {17 de jul.} – {1º de ago.} | 1º de jun., {8:00 PM} – 2 de jun., {1:00 AM} | 12 PM")]
    [InlineData("ru", 24, "Восход: {завтра в 06:52} | Заход: {11.11 в 16:52} | 2 авг., {09:03} – {10:59} | "
        + "2 авг. 2027 г., {09:03} – {10:59} | {17 июл.} – {1 авг.} | 1 июн., {20:00} – 2 июн., {01:00} | 12")]
    [InlineData("ru", 12, "Восход: {завтра в 6:52 AM} | Заход: {11.11 в 4:52 PM} | 2 авг., {9:03 AM} – {10:59 AM} | "
        + "2 авг. 2027 г., {9:03 AM} – {10:59 AM} | {17 июл.} – {1 авг.} | 1 июн., {8:00 PM} – 2 июн., {1:00 AM} | 12 PM")]
    [InlineData("zh_TW", 24, "升起：{明天 6:52} | 落下：{11/11 16:52} | 8月2日 {9:03} – {10:59} | "
        + "2027年8月2日 {9:03} – {10:59} | {7月17日} 至 {8月1日} | 6月1日 {20:00} 至 6月2日 {1:00} | 12")]
    [InlineData("zh_TW", 12, "升起：{明天 上午6:52} | 落下：{11/11 下午4:52} | 8月2日 {上午9:03} – {上午10:59} | "
        + "2027年8月2日 {上午9:03} – {上午10:59} | {7月17日} 至 {8月1日} | 6月1日 {下午8:00} 至 6月2日 {上午1:00} | 下午12時")]
    [InlineData("zh_CN", 24, "升起：{明天 06:52} | 落下：{11/11 16:52} | 8月2日 {09:03} – {10:59} | "
        + "2027年8月2日 {09:03} – {10:59} | {7月17日} 至 {8月1日} | 6月1日 {20:00} 至 6月2日 {01:00} | 12")]
    [InlineData("zh_CN", 12, "升起：{明天 上午6:52} | 落下：{11/11 下午4:52} | 8月2日 {上午9:03} – {上午10:59} | "
        + "2027年8月2日 {上午9:03} – {上午10:59} | {7月17日} 至 {8月1日} | 6月1日 {下午8:00} 至 6月2日 {上午1:00} | 下午12时")]
    public void Phrases_follow_the_language(string language, int hours, string phrases)
    {
        // Some dates are written before the change.
        Assert.Contains("Aug", TimePhraseFactory.EventCellDatePhrase(At("2027-08-02").Jd, At("2027-08-02").Jd, At("2027-08-01"), true, false, false).Text);
        SystemCulture.Use(CultureInfo.GetCultureInfo(hours == 12 ? "en-US" : "en-GB"));
        Localization.ActiveLanguage = language;
        string Event(string start, string end, string now, bool dayOnly) =>
            TimePhraseFactory.EventCellDatePhrase(At(start).Jd, At(end).Jd, At(now), dayOnly, compact: false, compactTag: false).Text;
        string[] all =
        [
            TimePhraseFactory.ObjectCellDateTimePhrase(CalendarEventType.Rise, At("2027-11-01 06:52"), At("2027-10-31 12:00")).Text,
            TimePhraseFactory.ObjectCellDateTimePhrase(CalendarEventType.Set, At("2027-11-11 16:52"), At("2027-10-31 12:00")).Text,
            Event("2027-08-02 09:03:35", "2027-08-02 10:59:30", "2027-08-01 12:00", false),
            Event("2027-08-02 09:03:35", "2027-08-02 10:59:30", "2026-08-01 12:00", false),
            Event("2027-07-17 00:00", "2027-08-01 23:59", "2027-07-01 12:00", true),
            TimePhraseFactory.ObjectCellDateTimeIntervalPhrase(At("2027-06-01 20:00"), At("2027-06-02 01:00"), At("2027-06-01 12:00"), compactTag: false).Text,
            AstroDateFormatter.FormatHour(new(At("2027-06-01 12:00").Jd, _london)),
        ];
        Assert.Equal(phrases, string.Join(" | ", all.Select(static one => Links(one).Replace('\u202f', ' ').Replace('\u00a0', ' '))));
    }

    [Fact]
    public void Decorated_texts_are_rich_texts() =>
        Assert.Equal("<a href=\"1\"><b><color=#ff8000ff>x</color></b></a>",
            new Href(1, new Bold(new HexColored(new Color(1, 0.5f, 0), new Message("x")))).Phrase());

    private static SkyParams At(string local)
    {
        var date = DateTime.Parse(local, CultureInfo.InvariantCulture);
        return new(new AstroDate(date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Second, _london).Jd, new Location(51.48, 0, 50), _london);
    }

    /// <summary>Links in braces; they are numbered from 0.</summary>
    private static string Links(string text)
    {
        for (var i = 0; text.Contains("<a ", StringComparison.Ordinal); i++)
            text = text.Replace($"<a href=\"{i}\">", "{", StringComparison.Ordinal);
        return text.Replace("</a>", "}", StringComparison.Ordinal);
    }
}
