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

    [Theory]
    [InlineData(null, "de_DE.UTF-8", null, "de-DE")]
    [InlineData("", "sr_RS@latin", "de_DE", "sr-RS")]
    [InlineData("en_GB.UTF-8", "de_DE.UTF-8", "fr_FR", "en-GB")]
    [InlineData(null, "", "de_DE.UTF-8", "de-DE")]
    [InlineData(null, null, null, "en-US")]
    [InlineData(null, "C.UTF-8", "de_DE", "")]
    [InlineData(null, "no such place", null, "en-US")]
    public void Formats_may_be_those_of_another_region_than_the_language(string? all, string? own, string? usual, string culture) =>
        Assert.Equal(culture, SystemCulture.Formats(SystemCulture.Locale(all, own, usual), new CultureInfo("en-US")).Name);

    [Theory]
    [InlineData("de", "en_US.UTF-8", "de")]
    [InlineData("sv::de_AT:de", "en_US.UTF-8", "sv de-AT de")]
    [InlineData("", "en_US.UTF-8", "en-US")]
    [InlineData("de", "C.UTF-8", "en-US")]
    [InlineData("de", null, "en-US")]
    public void The_language_is_the_one_that_other_programs_speak_too(string list, string? locale, string languages) =>
        Assert.Equal(languages, string.Join(' ', SystemCulture.Wanted(list, locale, new CultureInfo("en-US")).Select(static it => it.Name)));

    private sealed class Speaking(string language) : ILanguages
    {
        public string ActiveLanguage => language;
        public string? SystemLanguage => null;
        public string Localize(string key, bool useDefault, string table) => key;
    }
}
