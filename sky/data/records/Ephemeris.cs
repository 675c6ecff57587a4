namespace Ostrel.Sky;

/// <summary>Osculating elements of a small body.</summary>
/// <param name="JD">Epoch, Julian date.</param>
/// <param name="EC">Eccentricity.</param>
/// <param name="QR">Perihelion distance, au.</param>
/// <param name="IN">Inclination, degrees.</param>
/// <param name="OM">Longitude of the ascending node, degrees.</param>
/// <param name="W">Argument of perihelion, degrees.</param>
/// <param name="Tp">Perihelion passage, Julian date.</param>
/// <param name="N">Mean motion, degrees a day.</param>
/// <param name="MA">Mean anomaly at the epoch, degrees.</param>
/// <param name="TA">True anomaly at the epoch, degrees.</param>
/// <param name="A">Semi-major axis, au.</param>
/// <param name="AD">Aphelion distance, au.</param>
/// <param name="PR">Sidereal period, days.</param>
public readonly record struct Ephemeris(
    double JD, double EC, double QR, double IN, double OM, double W, double Tp, double N, double MA, double TA, double A, double AD, double PR);
