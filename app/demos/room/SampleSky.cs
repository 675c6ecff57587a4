using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel;

/// <summary>The moment at which a sample began, over London, and what rows and lists ask of the sky.</summary>
internal sealed class SampleSky
{
    private const int London = 2643743;

    public SampleSky()
    {
        var place = LocationsDB.Instance?.GetLocation(London) ?? new(51.50853, -0.12574, 0);
        Now = new(TimeUtils.GetNowJD(), place, AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London"));
        Navigator = new Navigator(new Observer(Objects.Earth!, place));
    }

    public SkyParams Now { get; }
    public INavigator Navigator { get; }
    public IObjects Objects { get; } = ServiceInitializer.Require<IObjects>();
    public ISkyObjectsInfoProvider Names { get; } = ServiceInitializer.Require<ISkyObjectsInfoProvider>();

    /// <summary>Moon, Sun, Earth.</summary>
    public SkyObject[] Bodies => [Objects.SkyObject(SkyObjectType.Planet, BodyId.Moon)!, Objects.Sun!, Objects.Earth!];

    /// <summary>Its kind and the local date.</summary>
    public static string Describe(CalendarEvent one, SkyParams when) =>
        $"{one.Type} {TimeUtils.LocalDate(when.Jd, when.TimeZone ?? AstronomyTimeZoneInfo.Utc)}";

    /// <summary>A made-up object has only the name that it was given.</summary>
    public string? TitleOf(SkyObject one) => Names.GetTitle(one) ?? one.Name;

    /// <summary>Its title and the local date, as the samples write them.</summary>
    public string Describe(SkyObject one, SkyParams when) =>
        $"{TitleOf(one)} {TimeUtils.LocalDate(when.Jd, when.TimeZone ?? AstronomyTimeZoneInfo.Utc)}";
}
