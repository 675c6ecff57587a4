using static Ostrel.AstroConstants;

namespace Ostrel.Sky;

/// <summary>The moment and place for which something is shown or computed. Equal at the same place within the same second.</summary>
public readonly struct SkyParams(double jd, Location? location, AstronomyTimeZoneInfo? timeZone) : IEquatable<SkyParams>
{
    public const double Minute = 1 / 1440.0;

    public SkyParams(double jd, SkyParams other) : this(jd, other.Location, other.TimeZone) { }

    public Location? Location { get; } = location;
    public AstronomyTimeZoneInfo? TimeZone { get; } = timeZone;
    public double Jd { get; } = jd;

    private double WholeSecond => Math.Floor(Jd / Second);

    public static bool operator ==(SkyParams a, SkyParams b) => a.Equals(b);
    public static bool operator !=(SkyParams a, SkyParams b) => !a.Equals(b);

    public bool Equals(SkyParams other) => Location == other.Location && WholeSecond == other.WholeSecond;
    public override bool Equals(object? obj) => obj is SkyParams other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(Location, WholeSecond);
    public bool EqualsJdMinute(SkyParams other) => EqualsJdMinute(other.Jd);
    public bool EqualsJdMinute(double jd) => Math.Abs(Jd - jd) < Minute - Second;

    /// <summary>On the same day here.</summary>
    public bool EqualsJdDay(double jd)
    {
        var zone = TimeZone ?? AstronomyTimeZoneInfo.Utc;
        return TimeUtils.StartOfDay(Jd, zone) <= jd && jd < TimeUtils.StartOfNextDay(Jd, zone);
    }

    public override string ToString() => $"({Jd}, {Location})";
}
