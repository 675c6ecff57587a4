namespace Ostrel;

/// <summary>A place on Earth: a city, a point that the user has typed, the place where the program starts, or a fix of the device. It never changes.</summary>
/// <remarks>Degrees, north and east positive; metres.</remarks>
public sealed partial class Location : IEquatable<Location>
{
    private const double EquatorRadius = 6378137.0;
    private const double VerticalRadius = 6356752.3141;
    private const double MetersInEquatorGradus = EquatorRadius * Math.PI / 180;
    private const double MetersInMeridianGradus = VerticalRadius * Math.PI / 180;

    // In single precision: distances that are stored elsewhere were measured with it.
    private const double RadiansPerDegree = (float)(Math.PI / 180);

    public enum Type { Default, User, GPS }

    /// <summary>The place of a new installation: Greenwich.</summary>
    public Location() : this(51.48, 0, 50, Type.Default) { }

    public Location(double latitude, double longitude, double altitude, Type locationType = Type.User) =>
        (Latitude, Longitude, Altitude, Kind) = (latitude, longitude, altitude, locationType);

    public Location(double latitude, double longitude, double altitude, string? timezone, Type locationType)
        : this(latitude, longitude, altitude, locationType) =>
        TimeZone = timezone;

    public Location(Type type, Location other) : this(other.Latitude, other.Longitude, other.Altitude, other.TimeZone, type)
    {
        Id = other.Id;
        Name = other.Name;
        Search = other.Search;
        Country = other.Country;
        Region = other.Region;
        Population = other.Population;
        AirportType = other.AirportType;
    }

    public Location(int id, string? name, string? search, string? timeZone, string? country, double latitude, double longitude, double altitude,
        int population = 0, int airportType = 0) : this(latitude, longitude, altitude, timeZone, Type.User)
    {
        Id = id;
        Name = name;
        Search = search;
        Country = country;
        Population = population;
        AirportType = airportType;
    }

    /// <summary>The row in the list of cities, or -1.</summary>
    public int Id { get; } = -1;
    public string? Name { get; }

    /// <summary>What a search compares.</summary>
    public string? Search { get; }
    public string? TimeZone { get; }
    public string? Country { get; }

    /// <summary>The code of its region, in the few countries whose cities are told apart by it.</summary>
    public string? Region { get; init; }
    public int Population { get; }
    public int AirportType { get; }
    public double Latitude { get; }
    public double Longitude { get; }
    public double Altitude { get; }
    public Type Kind { get; }

    public static bool operator ==(Location? a, Location? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(Location? a, Location? b) => !(a == b);

    /// <summary>Metres, as if the Earth were flat between the two: good for tens of kilometres.</summary>
    public static double Distance(Location loc1, Location loc2)
    {
        var longitudes = (loc2.Longitude - loc1.Longitude) % 360;
        if (longitudes > 180)
            longitudes -= 360;
        else if (longitudes < -180)
            longitudes += 360;
        var latitude1 = Math.Clamp(loc1.Latitude, -90, 90);
        var latitude2 = Math.Clamp(loc2.Latitude, -90, 90);
        var nearerThePole = Math.Abs(latitude1) > Math.Abs(latitude2) ? latitude1 : latitude2;
        var north = (latitude2 - latitude1) * MetersInMeridianGradus;
        var east = longitudes * Math.Cos(nearerThePole * RadiansPerDegree) * MetersInEquatorGradus;
        return Math.Sqrt(east * east + north * north);
    }

    public double Distance(Location that) => Distance(this, that);

    /// <summary>The same place with the same rules for its clock; names don't count.</summary>
    public bool Equals(Location? other) => other is not null && (ReferenceEquals(this, other) || (Id == other.Id && Latitude.Equals(other.Latitude)
        && Longitude.Equals(other.Longitude) && Altitude.Equals(other.Altitude) && Kind == other.Kind && TimeZone == other.TimeZone));

    public bool Equals(Location? other, double precisionDistance) =>
        other is not null && (ReferenceEquals(this, other) || Distance(other) < precisionDistance);

    public override bool Equals(object? obj) => Equals(obj as Location);
    public override int GetHashCode() => HashCode.Combine(Id, Latitude, Longitude, Altitude, Kind);
}
