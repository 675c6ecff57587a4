using System.Numerics;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The radiant of a meteor shower. Days count from 0 at the start of a year of 365 days.</summary>
public class Meteor : StaticObject
{
    /// <summary>From this one on, each is a day later in a leap year.</summary>
    public const int LeapDay = 59;

    public override SkyObjectType Type => SkyObjectType.MeteorShower;

    /// <summary>A radiant doesn't shine.</summary>
    public override float Magnitude
    {
        get => float.PositiveInfinity;
        set { }
    }

    public override double FramingFov => 45;

    /// <summary>Kilometres a second.</summary>
    public float Speed { get; set; }
    public int Rating { get; set; }
    public int StartDay { get; set; }

    /// <summary>Smaller than the first when the shower lasts over New Year.</summary>
    public int FinishDay { get; set; }
    public int PeakDay { get; set; }

    /// <summary>Meteors an hour at the peak, with the radiant overhead.</summary>
    public int Zhr { get; set; }

    /// <summary>Of the peak.</summary>
    public float SolarLongitude { get; set; }
    public int? ConstellationId { get; set; }

    /// <summary>How many more faint meteors there are than bright ones; 0 where it isn't known.</summary>
    public float PopulationIndex { get; set; }

    /// <summary>Whether it is active, as last drawn.</summary>
    [NoColumn]
    public bool Visible { get; set; }
    public List<Light> Lights { get; } = [];

    /// <summary>At the peak its meteors come from where the Sun is: hardly any are seen.</summary>
    public bool IsByDay
    {
        get
        {
            const double BesideSun = 45, DayOfEquinox = 79, DaysPerDegree = 365.25 / 360;
            var longitude = double.DegreesToRadians(SolarLongitude != 0 ? SolarLongitude : (PeakDay - DayOfEquinox) / DaysPerDegree);
            return SkyUtils.Angle(Direction, new Vector3D(-Math.Cos(longitude), 0, -Math.Sin(longitude))) < BesideSun;
        }
    }

    /// <summary>The midnight with which such a day begins: a shower has the same dates in leap years.</summary>
    public static AstroDate DateOf(int year, int day, AstronomyTimeZoneInfo zone)
    {
        var newYear = new AstroDate(year, 1, 1, zone);
        return newYear.AddDays(day >= LeapDay && AstroDate.DaysInMonth(year, 2) > 28 ? day + 1 : day);
    }

    /// <summary>The midnights with which its first and its last day begin, in the year that is nearest to a date.</summary>
    public DoubleRange UsualDays(double jd, AstronomyTimeZoneInfo zone)
    {
        // Days count from 0.
        var date = new AstroDate(jd, zone);
        var (year, day) = (date.Year, date.DayOfYear - 1);
        var begin = StartDay > FinishDay && Math.Abs(day - FinishDay) <= Math.Abs(day - StartDay) ? year - 1 : year;
        return DoubleRange.CreateFromBounds(DateOf(begin, StartDay, zone).Jd, DateOf(StartDay > FinishDay ? begin + 1 : begin, FinishDay, zone).Jd);
    }

    /// <summary>A streak on its way over the sky, in scene units and seconds.</summary>
    public sealed class Light
    {
        public Vector3 TailPosition { get; set; }
        public Vector3 HeadPosition { get; set; }
        public Vector3 StartPosition { get; set; }
        public Vector3 FinishPosition { get; set; }

        /// <summary>What is left of the way.</summary>
        public Vector3 HeadToTargetDelta { get; set; }
        public Vector3 TailToTargetDelta { get; set; }
        public float Alpha { get; set; }
        public float Time { get; set; }
        public float Speed { get; set; }
    }
}
