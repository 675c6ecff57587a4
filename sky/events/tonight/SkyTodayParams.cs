using System.Numerics;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>What is wanted of a night. All of it may be left open.</summary>
public sealed class SkyTodayParams
{
    /// <summary>The faintest that is shown; it needs <see cref="CalcEventMagnitude"/> too.</summary>
    public float? MaxMagnitude { get; set; }
    public Func<CalendarEvent, double>? CalcEventMagnitude { get; set; }

    /// <summary>Azimuth and altitude of a part of the sky, degrees; null is the whole sky.</summary>
    public Vector2? Direction { get; set; }

    /// <summary>Half the width and half the height of that part, degrees; 0 leaves one free.</summary>
    public Vector2 DirectionTolerance { get; set; }

    /// <summary>Null for what everybody can find.</summary>
    public IReadOnlySet<SkyObjectType>? SkyObjectTypes { get; set; }

    /// <summary>No limit when null or 0, as the next one.</summary>
    public int? MaxPassesPerSkyObjectType { get; set; } = 6;
    public int? MaxPassesPerSkyObject { get; set; } = 1;
}
