using NodaTime;
using NodaTime.TimeZones;

namespace Ostrel;

/// <summary>A zone of the IANA time-zone database, asked for the offset from UTC at an instant. Never changes, may be shared between threads.</summary>
public sealed class AstronomyTimeZoneInfo(DateTimeZone zone) : IEquatable<AstronomyTimeZoneInfo>
{
    private const double UnixEpochJd = 2440587.5;
    private const double HalfMillisecond = 5.787037037037037e-09;

    // A day within the database's range, so that rounding can't lead out of it.
    private static readonly double _firstTicks = Instant.MinValue.ToUnixTimeTicks() + TimeSpan.TicksPerDay;
    private static readonly double _lastTicks = Instant.MaxValue.ToUnixTimeTicks() - TimeSpan.TicksPerDay;

    private static AstronomyTimeZoneInfo? _utc;
    private static AstronomyTimeZoneInfo? _local;

    private readonly DateTimeZone _timeZone = zone;

    public static AstronomyTimeZoneInfo Utc => _utc ??= new(DateTimeZone.Utc);

    /// <summary>The zone of this computer, or the next best idea of it.</summary>
    public static AstronomyTimeZoneInfo Local => _local ??= FindLocal(() => TimeUtils.CurrentTimeZoneName, DateTimeZoneProviders.Tzdb.GetSystemDefault);

    public string Id { get; } = zone.Id;

    /// <summary>Where the city lies that has given it its name, in degrees; null for zones without one.</summary>
    public (double Latitude, double Longitude)? City =>
        TzdbDateTimeZoneSource.Default.ZoneLocations?.FirstOrDefault(it => it.ZoneId == Id) is { } city ? (city.Latitude, city.Longitude) : null;

    /// <summary>All names that the database knows, in ordinal order.</summary>
    public static IReadOnlyList<string> SystemTimeZones => DateTimeZoneProviders.Tzdb.Ids;

    /// <exception cref="DateTimeZoneNotFoundException">The database has no zone of this name.</exception>
    public static AstronomyTimeZoneInfo FindSystemTimeZoneById(string id) => new(DateTimeZoneProviders.Tzdb[id]);

    /// <summary>For whoever goes through all of them: the database doesn't keep it, and won't end up with 5 MB of zones.</summary>
    public static AstronomyTimeZoneInfo ReadSystemTimeZone(string id) => new(TzdbDateTimeZoneSource.Default.ForId(id));

    /// <summary>The name that the database prefers: old spellings lead to the new one, and zones that are kept together to the largest of them.</summary>
    public static string CanonicalId(string id) => TzdbDateTimeZoneSource.Default.CanonicalIdMap.TryGetValue(id, out var canonical) ? canonical : id;

    /// <summary>The offset in force half a millisecond earlier: at the very instant of a change the old one still holds.</summary>
    public TimeSpan GetUtcOffset(double jd) => _timeZone.GetUtcOffset(InstantAt(jd - HalfMillisecond)).ToTimeSpan();

    /// <summary>Whether clocks are put forward or back between two moments.</summary>
    public bool ChangesClocks(double fromJd, double toJd)
    {
        var now = _timeZone.GetUtcOffset(InstantAt(fromJd));
        return _timeZone.GetZoneIntervals(new Interval(InstantAt(fromJd), InstantAt(toJd))).Any(it => it.WallOffset != now);
    }

    /// <summary>A value that isn't marked as UTC is read in this computer's zone.</summary>
    public TimeSpan GetUtcOffset(DateTime date) => _timeZone.GetUtcOffset(Instant.FromDateTimeUtc(date.ToUniversalTime())).ToTimeSpan();

    public bool Equals(AstronomyTimeZoneInfo? other) => Id == other?.Id;

    public override bool Equals(object? obj) => Equals(obj as AstronomyTimeZoneInfo);

    public override int GetHashCode() => Id.GetHashCode();

    public override string ToString() => _timeZone.ToString();

    // Beyond the ten thousand years that the database covers on either side, its ends go on.
    private static Instant InstantAt(double jd) =>
        Instant.FromUnixTimeTicks((long)Math.Clamp((jd - UnixEpochJd) * TimeSpan.TicksPerDay, _firstTicks, _lastTicks));

    internal static AstronomyTimeZoneInfo FindLocal(Func<string> platformName, Func<DateTimeZone> databaseDefault)
    {
        AstronomyTimeZoneInfo local;
        try
        {
            local = FindSystemTimeZoneById(platformName());
        }
        catch (Exception unknownName)
        {
            Report("Unknown timezone name", unknownName);
            try
            {
                local = new(databaseDefault());
            }
            catch (Exception unknownZone)
            {
                var zone = TimeZoneInfo.Local;
                var own = BclDateTimeZone.FromTimeZoneInfo(zone);
                local = new(own);
                Report($"Unknown timezone in TZDB: {zone.Id}, name: {zone.DisplayName}, min: {own.MinOffset}, max: {own.MaxOffset}", unknownZone);
            }
        }

        MathHost.LogInfo($"AstronomyTimeZoneInfo.Local: {local}");
        return local;
    }

    private static void Report(string message, Exception failure)
    {
        MathHost.LogError($"AstronomyTimeZoneInfo.Local: {message}, exception: {failure.Message}");
        MathHost.NoteForReport(message);
        MathHost.ReportHandled(new InvalidOperationException($"{failure.GetType().Name}, message: {failure.Message}", failure));
    }
}
