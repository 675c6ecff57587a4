namespace Ostrel.Sky;

/// <summary>A record that may carry orbital elements.</summary>
public interface IHasEphemeris
{
    Ephemeris? Ephemeris { get; set; }
}
