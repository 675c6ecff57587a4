/*
 * Checks that the language chooses the words of a clock time, the region chooses 12 hours, and the
 * step decides how fine it is.
 */
using System.Globalization;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class TimeStepsTests
{
    /// <summary>Along a path, by hours, minutes and seconds.</summary>
    [Theory]
    [InlineData("en", "9 PM", "9:20 PM", "9:20:05 PM")]
    [InlineData("ko", "오후 9시", "오후 9:20", "오후 9:20:05")]
    [InlineData("ja", "午後9時", "午後9:20", "午後9:20:05")]
    public void A_clock_of_12_hours_reads_as_in_its_region(string language, params string[] texts)
    {
        using var stage = new Stage(draw: false);
        Localization.ActiveLanguage = language;
        SystemCulture.Use(CultureInfo.GetCultureInfo("en-US"));
        var date = new AstroDate(2025, 1, 12, 21, 20, 5, AstronomyTimeZoneInfo.Utc);
        // Steps of an hour, a minute and a second. A narrow no-break space may stand before PM, so
        // it becomes a plain one.
        Assert.Equal(texts, ((long[])[3600, 60, 1]).Select(step => TimeSteps.FormatTime(date, step).Replace('\u202f', ' ')));
    }
}
