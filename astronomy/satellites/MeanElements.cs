namespace Ostrel.Astronomy.Satellites;

/// <summary>Orbital elements on their way from the epoch to a date; radians and minutes.</summary>
internal struct MeanElements
{
    public double MeanMotion;
    public double Eccentricity;
    public double Inclination;
    public double Node;
    public double Perigee;
    public double Anomaly;
}
