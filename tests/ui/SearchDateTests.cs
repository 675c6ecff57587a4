using System.Globalization;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What one types for a day, a month or a year.</summary>
public sealed class SearchDateTests
{
    private static readonly SearchLanguage _language = new([(SearchAsks.Little, ["of", "de", "г"])], []);

    [Theory]
    [InlineData("en-US", "20 March 2027", "2027 03 20")]
    [InlineData("en-US", "Mar 20, 2027, 17:58", "2027 03 20")]
    [InlineData("en-US", "March 2027", "2027 03")]
    [InlineData("en-US", "3/20/2027", "2027 03 20")]
    [InlineData("en-US", "3/4/2027", "2027 03 04")]
    [InlineData("en-GB", "3/4/2027", "2027 04 03")]
    [InlineData("en-US", "2027-3-4", "2027 03 04")]
    [InlineData("de-DE", "20. März 2027", "2027 03 20")]
    [InlineData("de-DE", "4.3.2027", "2027 03 04")]
    [InlineData("en-US", "4.3.2027", "2027 03 04")]
    [InlineData("ko-KR", "4.3.2027", "2027 03 04")]
    [InlineData("ko-KR", "27. 3. 4.", "2027 03 04")]
    [InlineData("en-US", "3/4/27", "2027 03 04")]
    [InlineData("fr-FR", "3/4/27", "2027 04 03")]
    [InlineData("en-US", "13/4/2027", "2027 04 13")]
    [InlineData("nl-NL", "4-13-2027", "2027 04 13")]
    [InlineData("de-DE", "4.3.", "2027 03 04")]
    [InlineData("ja-JP", "3/4", "2027 03 04")]
    [InlineData("zh-CN", "27年3月4日", "2027 03 04")]
    [InlineData("en-US", "30.2.2027", null)]
    [InlineData("es-ES", "20 de marzo de 2027", "2027 03 20")]
    [InlineData("fr-FR", "1er août 2027", "2027 08 01")]
    [InlineData("ru-RU", "20 марта 2027 г.", "2027 03 20")]
    [InlineData("ja-JP", "2027年3月20日", "2027 03 20")]
    [InlineData("ko-KR", "2027년 3월 20일", "2027 03 20")]
    [InlineData("en-US", "30 February 2027", null)]
    [InlineData("en-US", "C/2023 A3", null)]
    [InlineData("en-US", "mars 2027", null)]
    [InlineData("en-US", "aug 12", "2027 08 12")]
    [InlineData("en-US", "February 7", "2028 02 07")]
    [InlineData("en-US", "29 feb", "2028 02 29")]
    [InlineData("de-DE", "2. August", "2027 08 02")]
    [InlineData("fr-FR", "12 août", "2027 08 12")]
    [InlineData("en-US", "31 april", null)]
    public void A_day_is_read_as_rows_and_people_write_it(string culture, string text, string? expected)
    {
        var today = new AstroDate(2027, 2, 8, AstronomyTimeZoneInfo.Utc);
        var dates = SearchDates.Of(CultureInfo.GetCultureInfo(culture), _language);
        var words = PlainWords.Of(dates.Spelled(text)).Split(' ');
        var letters = string.Concat(words);
        var whole = dates.Find(words).Where(found => found.Start == 0 && found.End >= words.Length - 1)
            .Concat(SearchDates.FindSigns(letters).Where(found => found.End - found.Start == letters.Length)).Select(static found => found.Date).ToList();
        if (expected == null)
        {
            Assert.Empty(whole);
            return;
        }
        var (start, end) = whole[0].Spans(today).First(span => span.End > today.Jd);
        var date = new AstroDate(start, AstronomyTimeZoneInfo.Utc);
        Assert.Equal(expected, end - start > 1.5 ? $"{date.Year} {date.Month:00}" : $"{date.Year} {date.Month:00} {date.Day:00}");
    }
}
