/*
 * Compares the texts that DateTimeFormatter, AstroDateFormatter and FormatUtils write for dates,
 * times, figures and directions with the texts expected in a number of languages. Two settings
 * steer them: the language in Localization and the culture given to SystemCulture. Both are shared
 * and static, so a test sets them first and formats afterwards, and where it switches between two
 * cultures it takes the texts in between. Many comparisons turn no-break spaces into plain ones,
 * so that the expected texts stay readable.
 */
using System.Globalization;
using Xunit;
using static Ostrel.DateTimeFormatterStyle;

namespace Ostrel.Tests;

public sealed class FormatTests : IDisposable
{
    /// <summary>
    /// Day 5 and month 3 show the order of day and month as well as leading zeros, and 13:05 tells
    /// a clock of 24 hours from one of 12.
    /// </summary>
    private static readonly DateTime _march5 = new(2024, 3, 5, 13, 5, 0, DateTimeKind.Local);

    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    /// <summary>Read by a person: these are the dates that the user sees.</summary>
    [Theory]
    [InlineData("en", "3/5/2024", "Mar 5, 2024", "March 5, 2024", "13:05", "1:05 PM")]
    [InlineData("de", "05.03.2024", "5. März 2024", "5. März 2024", "13:05", "1:05 PM")]
    [InlineData("es", "5/3/2024", "5 mar 2024", "5 de marzo de 2024", "13:05", "1:05 p. m.")]
    [InlineData("fr", "05/03/2024", "5 mars 2024", "5 mars 2024", "13:05", "1:05 PM")]
    [InlineData("it", "05/03/2024", "5 mar 2024", "5 marzo 2024", "13:05", "1:05 PM")]
    [InlineData("ja", "2024/03/05", "2024年3月5日", "2024年3月5日", "13:05", "午後1:05")]
    [InlineData("ko", "2024. 3. 5.", "2024년 3월 5일", "2024년 3월 5일", "13:05", "오후 1:05")]
    [InlineData("nl", "05-03-2024", "5 mrt 2024", "5 maart 2024", "13:05", "1:05 p.m.")]
    [InlineData("ru", "05.03.2024", "5 мар. 2024 г.", "5 марта 2024 г.", "13:05", "1:05 PM")]
    [InlineData("zh_CN", "2024/3/5", "2024年3月5日", "2024年3月5日", "13:05", "下午1:05")]
    [InlineData("zh_TW", "2024/3/5", "2024年3月5日", "2024年3月5日", "13:05", "下午1:05")]
    [InlineData("pt", "05/03/2024", "5 de mar. de 2024", "5 de março de 2024", "13:05", "1:05 PM")]
    public void Dates_follow_the_language_and_clocks_the_system(string language, string @short, string medium, string @long, string hours24, string hours12)
    {
        Localization.ActiveLanguage = language;
        // Dates are written before SystemCulture changes here, while the time below is written
        // once under each culture with the language left alone. So de-DE yields 13:05 and en-US
        // 1:05 PM, even where the language is German.
        string[] dates = [.. ((DateTimeFormatterStyle[])[Short, Medium, Long]).Select(style => DateTimeFormatter.FormatDate(_march5, style))];
        SystemCulture.Use(CultureInfo.GetCultureInfo("de-DE"));
        var day = DateTimeFormatter.FormatTime(_march5, Short);
        SystemCulture.Use(CultureInfo.GetCultureInfo("en-US"));
        var half = DateTimeFormatter.FormatTime(_march5, Short).Replace('\u202f', ' ').Replace('\u00a0', ' ');

        Assert.Equal([@short, medium, @long, hours24, hours12], [.. dates.Select(date => date.Replace('\u202f', ' ').Replace('\u00a0', ' ')), day, half]);
    }

    /// <summary>An almanac read in London, New York or, in English, in Berlin.</summary>
    [Theory]
    [InlineData("en-GB", "5/3/2024, 5 Mar 2024, 5 March 2024", "5/3, 5 Mar, 5 March")]
    [InlineData("de-DE", "5/3/2024, 5 Mar 2024, 5 March 2024", "5/3, 5 Mar, 5 March")]
    [InlineData("en-ZA", "5/3/2024, 5 Mar 2024, 5 March 2024", "5/3, 5 Mar, 5 March")]
    [InlineData("en-US", "3/5/2024, Mar 5, 2024, March 5, 2024", "3/5, Mar 5, March 5")]
    public void English_dates_stand_in_the_order_of_the_system(string system, string dates, string days)
    {
        SystemCulture.Use(CultureInfo.GetCultureInfo(system));
        // With no region given, the system's decides the order alone: on a German system the day
        // comes first, but the slashes and the English month names stay.
        Localization.SetCustomLanguageAndRegion("en", null);
        Assert.Equal((dates, days), (All(DateTimeFormatter.FormatDate), All(DateTimeFormatter.FormatMonthDay)));

        static string All(Func<DateTime, DateTimeFormatterStyle, string> write) =>
            string.Join(", ", ((DateTimeFormatterStyle[])[Short, Medium, Long]).Select(style => write(_march5, style)));
    }

    /// <summary>In German America clocks count to 12, but this one doesn't.</summary>
    [Fact]
    public void Hours_have_one_form_in_each_region()
    {
        // Language and region ask for de_US while the system is de-DE, and the system wins for the
        // clock. At 3:52 the leading zero must stand in FormatTime and FormatHour alike.
        Localization.SetCustomLanguageAndRegion("de", "de_US");
        SystemCulture.Use(CultureInfo.GetCultureInfo("de-DE"));
        var early = new DateTime(2024, 3, 5, 3, 52, 0, DateTimeKind.Utc);
        Assert.Equal(("03:52", "03", true), (DateTimeFormatter.FormatTime(early, Short), DateTimeFormatter.FormatHour(early), DateTimeFormatter.IsDayFirst));
    }

    /// <summary>The year -43, one with an era of its own, one of three digits, and a day that only the Julian calendar has.</summary>
    [Theory]
    [InlineData("en", "Mar 15, 44 BC", "Mar 15, 14 AD", "Mar 15, 837", "Feb 29, 1500")]
    [InlineData("de", "15. März 44 v. Chr.", "15. März 14 n. Chr.", "15. März 837", "29. Feb. 1500")]
    [InlineData("ja", "紀元前44年3月15日", "西暦14年3月15日", "837年3月15日", "1500年2月29日")]
    [InlineData("ko", "기원전 44년 3월 15일", "서기 14년 3월 15일", "837년 3월 15일", "1500년 2월 29일")]
    [InlineData("ru", "15 мар. 44 до н. э.", "15 мар. 14 н. э.", "15 мар. 837 г.", "29 февр. 1500 г.")]
    public void Old_years_are_written_like_any_other(string language, string before, string early, string @short, string leap)
    {
        Localization.ActiveLanguage = language;
        // Years are counted astronomically, with a year 0 that is 1 BC, so -43 is 1 + 43 = 44 BC.
        // Year 14 carries an era and 837 none. 1500 is divisible by 100 but not by 400, so the
        // Gregorian calendar has no February 29 in it and a DateTime could not hold that day.
        string Write(int year, int month, int day) =>
            AstroDateFormatter.FormatDate(new AstroDate(year, month, day, AstronomyTimeZoneInfo.Utc), Medium).Replace('\u202f', ' ');
        Assert.Equal((before, early, @short, leap), (Write(-43, 3, 15), Write(14, 3, 15), Write(837, 3, 15), Write(1500, 2, 29)));
    }

    [Fact]
    public void Years_months_and_days_have_texts_of_their_own()
    {
        Localization.ActiveLanguage = "en";
        // The era is written up to the year 99 and left out from 100 on.
        Assert.Equal(("100", "99 AD", "1 BC"), (DateTimeFormatter.FormatYear(100), DateTimeFormatter.FormatYear(99), DateTimeFormatter.FormatYear(0)));
        // Month numbers wrap around the year: 13 is January again and 0 is the December before.
        Assert.Equal(("Jan", "Dec"), (DateTimeFormatter.FormatMonthName(13, false), DateTimeFormatter.FormatMonthName(0, false)));
        Assert.Equal("", DateTimeFormatter.Format(_march5, None, None));
        Localization.ActiveLanguage = "ja";
        // FormatMonthName gives the bare figure in Japanese, while the forms for use in a date
        // bring their sign along, the day with two digits.
        Assert.Equal(("7", "7月", "03日"),
            (DateTimeFormatter.FormatMonthName(7, true), DateTimeFormatter.FormatMonthInDate(7), DateTimeFormatter.FormatDayInDate(3)));
    }

    /// <summary>
    /// Rounding carries over to the next unit: 59.99999° becomes 60° 00' and not 59° 59' 60.0", and
    /// 23.9999999 hours go on to 0h. With true as its last argument the short form cuts instead, so
    /// 123.9 gives 123°. Small angles change their unit: 4.1 / 60 of a degree are 4.1 minutes, or
    /// 4'06", and 0.001° are 3.60". Minus is the sign − and not a hyphen, and a magnitude of -0.04
    /// loses it once it rounds to zero.
    /// </summary>
    [Fact]
    public void Figures_of_the_sky()
    {
        // The language must be set before the array is built, since the texts are made there. A
        // longitude of 200 is 360 - 200 = 160 W. Periods are in days: 0.0625 × 24 = 1.5 hours and
        // 0.04 × 1440 = 57.6 minutes. A wind covers 22.5°, half to each side, so north ends just
        // before 11.25 and begins again at 348.75.
        Localization.ActiveLanguage = "en";
        (string Text, string Expected)[] cases =
        [
            (FormatUtils.DegreeToString(-12.5, false), "−12° 30' 00.0\""),
            (FormatUtils.DegreeToString(0.5, true), "+0° 30' 00.0\""),
            (FormatUtils.DegreeToString(59.99999, false), "60° 00' 00.0\""),
            (FormatUtils.DegreeToStringShort(123.9, false, true), "123°"),
            (FormatUtils.DegreeToStringShort(5.5, false, false), "5°30'"),
            (FormatUtils.DegreeToStringShort(0.25, false, false), "15'00\""),
            (FormatUtils.DegreeToStringShort(4.1 / 60, false, false), "4'06\""),
            (FormatUtils.DegreeToStringShort(0.0166666, false, false), "1'00\""),
            (FormatUtils.DegreeToStringShort(0.001, false, false), "3.60\""),
            (FormatUtils.HourToString(-0.5), "−0h 30m 00.00s"),
            (FormatUtils.HourToString(1.9999999), "2h 00m 00.00s"),
            (FormatUtils.HourToString(23.9999999), "0h 00m 00.00s"),
            (FormatUtils.FormatMagnitude(-1.46), "−1.5"),
            (FormatUtils.FormatMagnitude(-0.04), "0.0"),
            (FormatUtils.FormatMagnitude(3.05) + FormatUtils.FormatMagnitude(3.05f), "3.13.1"),
            (FormatUtils.FormatSigned(-0.04, digits: 1) + FormatUtils.FormatSigned(-1.2), "+0.0−1"),
            (FormatUtils.FormatLonLat(200, "E", "W", 1), "160°W"),
            (FormatUtils.FormatLonLat(-33.5, "N", "S", 2), "33° 30'S"),
            (FormatUtils.FormatLonLat(10.99999, "E", "W", 2), "11° 00'E"),
            (FormatUtils.FormatLonLat(10.99999, "E", "W", 3), "11° 00' 00\"E"),
            (FormatUtils.FormatDistancePC(999), "999 pc"),
            (FormatUtils.FormatDistancePC(1500), "1.5 kpc"),
            (FormatUtils.FormatDistancePC(2.5e6), "2.5 Mpc"),
            (FormatUtils.FormatSpeed(29.8, false), "29.80 km/s"),
            (FormatUtils.FormatSpeed(30, true), "18.64 mi/s"),
            (FormatUtils.FormatPeriod(0.0625), "1.5 h"),
            (FormatUtils.FormatPeriod(0.04), "57.6 m"),
            (FormatUtils.FormatPeriod(400), "1.1 years"),
            (FormatUtils.FormatDirection(11.24) + FormatUtils.FormatDirection(348.8) + " " + FormatUtils.FormatDirection(11.25), "NN NNE"),
        ];
        Assert.Equal(cases.Select(one => one.Expected), cases.Select(one => one.Text));

        Localization.ActiveLanguage = "de";
        Assert.Equal(("1,5 kpc", "−12° 30' 00,0\"", "−1,4"),
            (FormatUtils.FormatDistancePC(1500), FormatUtils.DegreeToString(-12.5, false), FormatUtils.FormatMagnitude(-1.4)));
    }

    /// <summary>As the language writes them on a compass, in full turns from the north.</summary>
    [Theory]
    [InlineData("en", "N NNE NE ENE E ESE SE SSE S SSW SW WSW W WNW NW NNW")]
    [InlineData("de", "N NNO NO ONO O OSO SO SSO S SSW SW WSW W WNW NW NNW")]
    [InlineData("pt", "N NNE NE ENE L ESE SE SSE S SSO SO OSO O ONO NO NNO")]
    [InlineData("ru", "С ССВ СВ ВСВ В ВЮВ ЮВ ЮЮВ Ю ЮЮЗ ЮЗ ЗЮЗ З ЗСЗ СЗ ССЗ")]
    [InlineData("zh_CN", "北 北东北 东北 东东北 东 东东南 东南 南东南 南 南西南 西南 西西南 西 西西北 西北 北西北")]
    public void Directions_are_words_of_the_language(string language, string winds)
    {
        Localization.ActiveLanguage = language;
        // Steps of 22.5° hit the middle of each wind, so 4 × 22.5 = 90 is E in English, O in
        // German and L in Portuguese.
        Assert.Equal(winds, string.Join(' ', Enumerable.Range(0, 16).Select(static wind => FormatUtils.FormatDirection(wind * 22.5))));
    }

    /// <summary>Whoever reads English in Germany has English figures, and whoever reads Spanish in Mexico those of Mexico.</summary>
    [Theory]
    [InlineData("es", "es-MX", "−58,232.5 km", "98%")]
    [InlineData("es", "es-ES", "−58.232,5 km", "98 %")]
    [InlineData("es", "en-US", "−58.232,5 km", "98 %")]
    [InlineData("de", "de-CH", "−58’232.5 km", "98%")]
    [InlineData("en", "de-DE", "−58,232.5 km", "98%")]
    [InlineData("ko", "kok-IN", "−58,232.5 km", "98%")]
    public void Figures_follow_the_region_where_it_speaks_the_language(string language, string region, string distance, string share)
    {
        (Localization.ActiveLanguage, _) = (language, FormatUtils.Numbers);
        // Numbers has been read once before the region changes, so a format wrongly kept from then
        // can show up here. The region's figures count where its language is the active one: es-MX
        // changes Spanish, en-US does not. The code kok merely begins with ko and is another
        // language, so comparing the first letters is not enough.
        SystemCulture.Use(CultureInfo.GetCultureInfo(region));
        Assert.Equal((distance, share), ((-58232.5).ToString("#,0.0", FormatUtils.Numbers) + " km", FormatUtils.FormatPercent(0.98).Replace('\u00a0', ' ')));
    }

    /// <summary>An hour of right ascension, a span of time, thousands and a share.</summary>
    [Theory]
    [InlineData("en", "9h 30m 00.00s", "1.5 h", "354,957.12 km", "98%")]
    [InlineData("de", "9h 30min 00,00s", "1,5 h", "354.957,12 km", "98 %")]
    [InlineData("fr", "9h 30min 00,00s", "1,5 h", "354 957,12 km", "98 %")]
    [InlineData("ja", "9時 30分 00.00秒", "1.5時間", "354,957.12 km", "98%")]
    [InlineData("ko", "9시 30분 00.00초", "1.5시간", "354,957.12 km", "98%")]
    [InlineData("zh_CN", "9时 30分 00.00秒", "1.5小时", "354,957.12公里", "98%")]
    public void Figures_follow_the_language(string language, string place, string span, string distance, string share)
    {
        Localization.ActiveLanguage = language;
        // Units are translated one by one: Japanese has its own sign for the hour but keeps km,
        // while Chinese translates both.
        Assert.Equal([place, span, distance, share], ((string[])[FormatUtils.HourToString(9.5), FormatUtils.FormatPeriod(0.0625),
            FormatUtils.FormatKM(354957.12), FormatUtils.FormatPercent(0.98)]).Select(text => text.Replace('\u00a0', ' ')));
    }

    /// <summary>A span in days, and a name with a list behind it.</summary>
    [Theory]
    [InlineData("en", "15.9 days", "Moon: a, b")]
    [InlineData("fr", "15,9 jours", "Moon : a, b")]
    [InlineData("ko", "15.9일", "Moon: a, b")]
    [InlineData("ja", "15.9", "Moon：a、b")]
    [InlineData("zh_TW", "15.9天", "Moon：a、b")]
    public void Words_stand_apart_as_the_language_has_it(string language, string days, string list)
    {
        Localization.ActiveLanguage = language;
        // Colon and ListSeparator bring their own spaces, so nothing is put around them here:
        // French has a space before the colon, and Japanese and Chinese use full-width signs with
        // none.
        Assert.Equal((days, list), (FormatUtils.FormatDays(15.9, "0.0"), $"Moon{FormatUtils.Colon}a{FormatUtils.ListSeparator}b".Replace('\u00a0', ' ')));
    }

    /// <summary>The age of a young Moon, and the length of a winter's day.</summary>
    [Theory]
    [InlineData("en", "1.18 days", "7h 50m")]
    [InlineData("fr", "1,18 jour", "7h 50min")]
    [InlineData("pt", "1,18 dia", "7h 50min")]
    [InlineData("ru", "1,18 дня", "7 ч 50 мин")]
    public void Spans_of_time_follow_the_language(string language, string age, string day)
    {
        Localization.ActiveLanguage = language;
        // The word depends on the number as the language counts: 1.18 takes the singular in French
        // and Portuguese, the plural in English and the form for fractions in Russian.
        Assert.Equal((age, day), (FormatUtils.FormatDays(1.18, "0.00"), FormatUtils.TimeToString(7, 50)));
    }
}
