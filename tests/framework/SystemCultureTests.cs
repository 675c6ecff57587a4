using System.Globalization;
using Ostrel.Initializer;
using Xunit;

namespace Ostrel.Tests;

public class SystemCultureTests
{
    [Theory]
    [InlineData("en-US", DayOfWeek.Sunday, true, "US")]
    [InlineData("de-DE", DayOfWeek.Monday, false, "DE")]
    [InlineData("fr-CA", DayOfWeek.Sunday, false, "CA")]
    [InlineData("en-US", DayOfWeek.Sunday, true, "US", "de")]
    [InlineData("", DayOfWeek.Sunday, false, null)]
    [InlineData("", DayOfWeek.Monday, false, null, "de")]
    [InlineData("", DayOfWeek.Sunday, false, null, "zh_TW")]
    public void The_program_computes_alike_everywhere_and_still_knows_the_users_region(string culture, DayOfWeek first, bool is12Hour, string? region,
        string? language = null)
    {
        var before = CultureInfo.CurrentCulture;
        using var stage = new Stage(draw: false);
        SystemCulture.Use(new CultureInfo(culture));
        if (language != null)
            ServiceInitializer.RegisterInstance<ILanguages>(new Speaking(language));
        _ = new CultureInitializer();
        using (new MathInitializer())
        {
            Assert.Equal((first, is12Hour, region), (TimeUtils.FirstDayOfWeek, Device.Is12HourFormat, SystemCulture.Region?.Name));
        }
        Assert.Equal("1.5", 1.5.ToString());
        CultureInfo.CurrentCulture = before;
    }

    private sealed class Speaking(string language) : ILanguages
    {
        public string ActiveLanguage => language;
        public string? SystemLanguage => null;
        public string Localize(string key, bool useDefault, string table) => key;
    }
}
