using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Where the square picture of a figure lies in the sky. It stands upright towards the north of the ecliptic.</summary>
/// <param name="Ra">Of its middle, hours.</param>
/// <param name="Dec">Of its middle, degrees.</param>
/// <param name="Tangent">Of the angle from the middle to the middle of a side.</param>
internal sealed record FigureFrame(double Ra, double Dec, double Tangent)
{
    // Heads, tails and wings reach beyond the stars.
    private const double Margin = 1.2;
    private const double LeastMarginDegrees = 1;
    private const double LeastRadiusDegrees = 4.8;

    // Narrows the search for the middle down to some hundredths of a degree.
    private const int Steps = 2000;

    private readonly QuaternionD _fromSky = QuaternionD.LookRotation(SkyUtils.RaDecToWorld(Ra, Dec)).Inverse();

    /// <summary>The catalogue's measure: a picture two units wide, enlarged ten times, 40 units away.</summary>
    public double Scale => 4 * Tangent;

    /// <param name="stars">Hours and degrees.</param>
    /// <param name="isPainted">It is more than its stars: these alone may be as close together as they like.</param>
    public static FigureFrame Around(IEnumerable<(double Ra, double Dec)> stars, bool isPainted)
    {
        // Going ever less towards the star that is farthest away ends in the middle of the smallest circle.
        var directions = stars.Select(star => SkyUtils.RaDecToWorld(star.Ra, star.Dec)).ToList();
        var middle = directions.Aggregate(Vector3D.Zero, (sum, star) => sum + star).Normalized;
        for (var step = 1; step <= Steps; step++)
            middle = (middle + ((Farthest() - middle) / (step + 1))).Normalized;
        var reach = SkyUtils.Angle(middle, Farthest());
        var radius = Math.Max(Math.Max(reach * Margin, reach + LeastMarginDegrees), isPainted ? LeastRadiusDegrees : 0);
        var place = SkyUtils.WorldToRaDec(middle);
        return new(place.X, place.Y, Math.Tan(double.DegreesToRadians(radius)));

        Vector3D Farthest() => directions.MinBy(star => Vector3D.Dot(star, middle));
    }

    /// <summary>
    /// From -1 to 1 within the picture, x to the right and y up as one sees it in the sky. What lies behind the viewer is infinitely far away.
    /// </summary>
    public Vector2 Place(double ra, double dec)
    {
        var seen = _fromSky * SkyUtils.RaDecToWorld(ra, dec);
        if (seen.Z <= 0)
            return new(float.PositiveInfinity);
        return new((float)(seen.X / seen.Z / Tangent), (float)(seen.Y / seen.Z / Tangent));
    }
}
