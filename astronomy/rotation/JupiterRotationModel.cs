using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Jupiter, turned so that the Great Red Spot of the map stands where the drifting spot stands on the sky.</summary>
public sealed class JupiterRotationModel(double period, double offset, double epoch, double inclination, double ascendingNode)
    : UniformRotationModel(period, offset, epoch, inclination, ascendingNode)
{
    /// <summary>
    /// Degrees a day by which the spot falls behind the middle latitudes: from longitude 5 in September 2021 to 70 in January 2025 (System II).
    /// </summary>
    private const double GRSDrift = 0.055;

    /// <summary>The date of <see cref="GRSLongitude"/>.</summary>
    private const double GRSJd = 2459481.71736;

    // The meridian of the middle latitudes that faces the Earth on that date, its change a day, both in degrees, and where the map has its spot.
    private const double MeridianAtGRSJd = (GRSJd * 870.1869147) + 181.62 + 26.146929507460747;
    private const double MeridianRate = 870.27;
    private const double SpotOnMap = 131.484375;

    /// <summary>
    /// Degrees by which the spot of the map has to be turned to stand in the middle of the disc on that date, as it did. It isn't the longitude that
    /// observers give.
    /// </summary>
    public double GRSLongitude { get; set; } = 96;

    public override QuaternionD ComputeSpin(double t)
    {
        double meridian = MathEx.Remainder(MeridianAtGRSJd + ((t - GRSJd) * MeridianRate), 360);
        double spot = (t - GRSJd) * GRSDrift + GRSLongitude;
        return QuaternionD.YRotation(-double.DegreesToRadians(meridian - spot + SpotOnMap));
    }
}
