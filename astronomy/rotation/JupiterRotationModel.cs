using Ostrel.Astronomy.Planets.Theories.Rotation;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Jupiter, turned so that the Great Red Spot of the map stands where the drifting spot stands on the sky.</summary>
public sealed class JupiterRotationModel(double period, double offset, double epoch, double inclination, double ascendingNode)
    : UniformRotationModel(period, offset, epoch, inclination, ascendingNode)
{
    /// <summary>Degrees a day by which the longitude of the spot grows.</summary>
    private const double GRSDrift = 1.0 / 24;

    /// <summary>The date of <see cref="GRSLongitude"/>.</summary>
    private const double GRSJd = 2459481.71736;

    // The meridian of the middle latitudes that faces the Earth on that date, its change a day, both in degrees, and where the map has its spot.
    private const double MeridianAtGRSJd = (GRSJd * 870.1869147) + 181.62 + 26.146929507460747;
    private const double MeridianRate = 870.27;
    private const double SpotOnMap = 131.484375;

    /// <summary>The longitude of the Great Red Spot in degrees, as observers give it.</summary>
    public double GRSLongitude { get; set; } = 96;

    public override QuaternionD ComputeSpin(double t)
    {
        double meridian = MathEx.Remainder(MeridianAtGRSJd + ((t - GRSJd) * MeridianRate), 360);
        double spot = (t - GRSJd) * GRSDrift + GRSLongitude;
        return QuaternionD.YRotation(-double.DegreesToRadians(meridian - spot + SpotOnMap));
    }
}
