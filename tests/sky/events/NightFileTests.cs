/*
 * Checks the files that TodayDataHelper.WidgetAndWatch writes, one for each night, and the wording
 * of times in NightTexts.EventTime. Export starts an update and steps the stage until its callback
 * has answered; Files lists what then lies in the folder. The clock stands at noon UTC on 23
 * December 2026, and Today is taken from it for Greenwich, so nights and texts can be compared
 * with fixed values.
 */
using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Nights written for programs that show them without the sky.</summary>
public sealed class NightFileTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo _london = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");

    private readonly Observatory _sky = new();
    private readonly SkyObjectsInfoProvider _names = new();

    public NightFileTests() => WallClock.Utc = new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc);

    private static SkyParams Today => new(TimeUtils.StartOfToday(_london), Observatory.Greenwich, _london);

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void Nights_are_written_once_and_go_when_they_are_over_or_the_place_is_another()
    {
        Assert.True(Export(Today, 7));
        var files = Files();
        // NightOf reads the night back from the path. That it matches in order also shows that the
        // names sort by date.
        Assert.Equal(Enumerable.Range(0, 7).Select(static i => Today.Jd + i), files.Select(TodayDataHelper.WidgetAndWatch.NightOf));
        var night = (IReadOnlyDictionary<string, object?>)Json.Deserialize(File.ReadAllText(files[0]))!;
        var texts = (IReadOnlyDictionary<string, object?>)night["format"]!;
        Assert.Equal(("15:54", "Waxing gibbous", "WaxingGibbous"), (texts["sun_set_time"], texts["moon_phase_name"], night["moonPhase"]));
        Assert.False(night.ContainsKey("planetEvents"));
        var sun = (IReadOnlyDictionary<string, object?>)((List<object?>)texts["watch_planet_events"]!)[0]!;
        Assert.Equal(("Sun", "15:54"), (sun["image"], sun["finish_time"]));

        // A mark in the file of the fourth night: it lasts only as long as nobody writes that
        // night again.
        File.WriteAllText(files[3], "kept");
        // Asks for nights 2 to 4. Nights 0 and 1 are over and go; 5 and 6 stay, though they
        // weren't asked for.
        Assert.True(Export(new(Today.Jd + 2, Today), 3));
        Assert.Equal(files.Skip(2), Files());
        Assert.Equal("kept", File.ReadAllText(files[3]));
        // A latitude of 51.6 and not 51.48 makes it another place: the earlier nights go, and
        // nights 2 and 3 are written anew, the marked one among them.
        Assert.True(Export(new(Today.Jd + 2, new Location(51.6, 0, 50, "Europe/London", Location.Type.User), _london), 2));
        Assert.Equal(2, Files().Count);
        Assert.NotEqual("kept", File.ReadAllText(files[3]));
    }

    [Fact]
    public void Of_those_that_wait_only_the_last_is_served()
    {
        var answers = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            // The lambdas of a for loop share its counter, so each needs a variable of its own to
            // name its request.
            var name = i.ToString(CultureInfo.InvariantCulture);
            TodayDataHelper.WidgetAndWatch.UpdateDataAsync(Today, 1, _names, success => answers.Add(name + success));
        }

        Assert.True(_sky.Stage.StepUntil(() => answers.Count == 4));
        // Request 0 is already at work. Requests 1 and 2 are each pushed out by the next and told
        // False before 0 is done; 3 is the last one waiting and is served.
        Assert.Equal(["1False", "2False", "0True", "3True"], answers);
        // No nights to write, or no place to write them for, is answered with False too.
        Assert.False(Export(Today, 0));
        Assert.False(Export(new(Today.Jd, null, _london), 1));
    }

    [Theory]
    [InlineData("en", 0.65, false, "3:36 PM")]
    [InlineData("en", 1.5, false, "12:00 PM")]
    [InlineData("en", 1.5, true, "Tomorrow")]
    [InlineData("en", 2.5, false, "December 25")]
    [InlineData("ja", 0.65, false, "午後 3:36")]
    public void What_is_near_has_its_hour_and_the_rest_its_day(string language, double days, bool isAllDay, string expected)
    {
        Localization.ActiveLanguage = language;
        SystemCulture.Use(CultureInfo.GetCultureInfo("en-US"));
        // 0.65 days after midnight is 15:36. At 1.5 days an event still has its hour unless it
        // lasts all day; at 2.5 only the date is left.
        var text = NightTexts.EventTime(Today.Jd + days, Today.Jd, isAllDay, _london)!;
        // A narrow no-break space may stand before AM or PM; the rows have a plain one.
        Assert.Equal(expected, text.Replace('\u202f', ' '));
    }

    [Fact]
    public void Nights_that_find_no_room_are_no_success()
    {
        // A file in the place of the folder.
        Directory.CreateDirectory(Path.GetDirectoryName(TodayDataHelper.WidgetAndWatch.Folder)!);
        File.WriteAllText(TodayDataHelper.WidgetAndWatch.Folder, "");
        // The folder can't be made where a file has its name. The callback still has to come, or
        // Export itself would fail.
        Assert.False(Export(Today, 1));
    }

    /// <summary>
    /// GetFiles promises no order, so the paths are sorted, by character code and not by the rules
    /// of a culture.
    /// </summary>
    private static List<string> Files() => [.. Directory.GetFiles(TodayDataHelper.WidgetAndWatch.Folder).Order(StringComparer.Ordinal)];

    private bool Export(SkyParams first, double days)
    {
        // Null means that the callback hasn't come yet, which keeps it apart from an answer of
        // False.
        bool? answer = null;
        TodayDataHelper.WidgetAndWatch.UpdateDataAsync(first, days, _names, success => answer = success);
        Assert.True(_sky.Stage.StepUntil(() => answer != null));
        return answer!.Value;
    }
}
