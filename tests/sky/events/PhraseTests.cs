using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>How times are told in London, in English, by a clock of 24 hours.</summary>
public sealed class PhraseTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo London = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");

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
    [InlineData("2027-10-30 12:00", "2027-11-01 06:52", "Rise: {11/1, 6:52}")]
    [InlineData("2026-10-30 12:00", "2027-11-01 06:52", "Rise: {11/1/2027, 6:52}")]
    [InlineData("2026-10-30 12:00", null, "Always below the horizon")]
    public void The_next_rise_is_named_by_its_day(string now, string? rise, string phrase)
    {
        var start = rise == null ? default : At(rise);
        var info = TimePhraseFactory.ObjectCellDateTimePhrase(true, start, At(now));
        Assert.Equal(phrase, Links(info.Text));
        Assert.Equal(rise == null ? [] : [start], info.ParamByIndex);
    }

    [Theory]
    [InlineData("2027-08-01 12:00", "2027-08-02 09:03:35", "2027-08-02 10:59:30", false, "Aug 2, {9:03} – {10:59}")]
    [InlineData("2026-08-01 12:00", "2027-08-02 09:03:35", "2027-08-02 10:59:30", false, "Aug 2, 2027, {9:03} – {10:59}")]
    [InlineData("2027-08-01 12:00", "2027-08-02 09:03", "2027-08-02 09:17", false, "{Aug 2, 9:03}")]
    [InlineData("2027-07-01 12:00", "2027-07-17 00:00", "2027-08-24 23:59", true, "{Jul 17} – {Aug 24}")]
    [InlineData("2027-07-01 12:00", "2027-07-17 00:00", "2027-07-17 23:59", true, "{Jul 17}")]
    [InlineData("2027-07-01 12:00", "2027-07-17 00:00", "2027-07-19 00:00", false, "{Jul 17}")]
    public void An_event_is_told_as_it_is_long(string now, string start, string end, bool dayOnly, string phrase)
    {
        var info = TimePhraseFactory.EventCellDatePhrase(At(start).Jd, At(end).Jd, At(now), dayOnly, compact: false, compactTag: false);
        Assert.Equal(phrase, Links(info.Text));
        Assert.Equal(phrase.Count(static c => c == '{'), info.ParamByIndex.Length);
        Assert.Equal(At(start), info.ParamByIndex[0]);
    }

    [Theory]
    [InlineData("2027-06-02 00:00", "Jun 1, {20:00} – {23:59}")]
    [InlineData("2027-06-02 01:00", "Jun 1, {20:00} – Jun 2, {1:00}")]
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
        Assert.EndsWith("Here: </color>Oct 31, {20:00} – {23:30}", Phrase("2027-10-31 23:30"));
        Assert.EndsWith("Here: </color>{Oct 31, 20:00} – {Nov 1, 0:30}", Phrase("2027-11-01 00:30"));
        Assert.Equal("Seen Oct 31, 20:00 – 23:30",
            TimePhraseFactory.EventCardSharingPhrase(DoubleRange.CreateFromBounds(At("2027-10-31 20:00").Jd, At("2027-10-31 23:30").Jd), now, false, "Seen "));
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

    /// <summary>Dates too, and each with its own order and signs.</summary>
    [Theory]
    [InlineData("de", "Aufgang: {Morgen, 06:52}", "2. Aug., {09:03}–{10:59}")]
    [InlineData("fr", "Lever : {Demain à 06:52}", "2 août, {09:03} – {10:59}")]
    [InlineData("ja", "出：{明日 6:52}", "8月2日 {9:03}〜{10:59}")]
    [InlineData("ru", "Восход: {Завтра в 06:52}", "2 авг., {09:03} – {10:59}")]
    public void Phrases_follow_the_language(string language, string rise, string eclipse)
    {
        // Some dates are written before the change.
        Assert.Contains("Aug", TimePhraseFactory.EventCellDatePhrase(At("2027-08-02").Jd, At("2027-08-02").Jd, At("2027-08-01"), true, false, false).Text);
        Localization.activeLanguage = language;
        Assert.Equal(rise, Links(TimePhraseFactory.ObjectCellDateTimePhrase(true, At("2027-11-01 06:52"), At("2027-10-31 12:00")).Text));
        Assert.Equal(eclipse,
            Links(TimePhraseFactory.EventCellDatePhrase(At("2027-08-02 09:03:35").Jd,
                At("2027-08-02 10:59:30").Jd, At("2027-08-01 12:00"), false, false, false).Text));
    }

    [Fact]
    public void Decorated_texts_are_rich_texts() =>
        Assert.Equal("<a href=\"1\"><b><color=#ff8000ff>x</color></b></a>",
            new Href(1, new Bold(new HexColored(new Color(1, 0.5f, 0), new Message("x")))).Phrase());

    private static SkyParams At(string local)
    {
        var date = DateTime.Parse(local, CultureInfo.InvariantCulture);
        return new(new AstroDate(date.Year, date.Month, date.Day, date.Hour, date.Minute, date.Second, London).jd, new Location(51.48, 0, 50), London);
    }

    /// <summary>Links in braces; they are numbered from 0.</summary>
    private static string Links(string text)
    {
        for (var i = 0; text.Contains("<a ", StringComparison.Ordinal); i++)
            text = text.Replace($"<a href=\"{i}\">", "{", StringComparison.Ordinal);
        return text.Replace("</a>", "}", StringComparison.Ordinal);
    }
}
