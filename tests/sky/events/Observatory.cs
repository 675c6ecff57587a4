using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Tests;

/// <summary>The shipped catalogue without a sky, and calculators at any place.</summary>
internal sealed class Observatory : IDisposable
{
    public static readonly Location Greenwich = new(51.48, 0, 50, "Europe/London", Location.Type.User);

    private readonly Stage _stage = new(draw: false);

    public Stage Stage => _stage;

    public Observatory()
    {
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
    }

    public static Calculator At(Location place)
    {
        var calculator = new Calculator(new SkyObjectCache());
        var earth = (SolarObject)calculator.GetSkyObject(CalendarEventObject.Earth)!;
        calculator.SetLocation(place, place.TimeZone == null ? AstronomyTimeZoneInfo.Utc : AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone),
            new PlanetNavigator(earth, place));
        return calculator;
    }

    /// <summary>"2027-08-02 08:03:35", UTC.</summary>
    public static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture, System.Globalization.DateTimeStyles.AssumeUniversal
        | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    public static string Text(double jd) =>
        new AstroDate(jd, AstronomyTimeZoneInfo.Utc) is var d ? $"{d.Year:0000}-{d.Month:00}-{d.Day:00} {d.Hour:00}:{d.Minute:00}:{d.Seconds:00}" : "";

    /// <summary>While work in the background goes on.</summary>
    public bool StepUntil(Func<bool> condition) => _stage.StepUntil(condition);

    /// <summary>The same words, and times such as "15:54" that differ by a minute at most.</summary>
    public static void AssertTimes(string expected, string actual)
    {
        var (wanted, found) = (expected.Split(' '), actual.Split(' '));
        Xunit.Assert.True(wanted.Length == found.Length && wanted.Zip(found).All(static it => it.First == it.Second
            || (Minutes(it.First) is { } a && Minutes(it.Second) is { } b && Math.Abs(a - b) <= 1)), $"{expected}\n{actual}");

        static int? Minutes(string word) => word.TrimEnd(',').Split(':') is [var hours, var minutes] ? (int.Parse(hours) * 60) + int.Parse(minutes) : null;
    }

    public void Dispose() => _stage.Dispose();
}
