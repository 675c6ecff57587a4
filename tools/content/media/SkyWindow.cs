using System.Numerics;

namespace Ostrel.Content;

/// <summary>A part of the sky on a flat picture, celestial north on top and east to the left.</summary>
/// <param name="raHours">Of its middle.</param>
/// <param name="decDegrees">Of its middle.</param>
/// <param name="tangent">Of the angle from the middle to the middle of the upper edge.</param>
internal sealed class SkyWindow(double raHours, double decDegrees, double tangent)
{
    private readonly Vector3 _forward = Direction(raHours, decDegrees);
    private readonly Vector3 _north = Direction(raHours, decDegrees + 90);
    private readonly Vector3 _west = Vector3.Cross(Direction(raHours, decDegrees), Direction(raHours, decDegrees + 90));

    /// <summary>The cosine of the angle to a corner of a picture of 16 : 9, and a little more.</summary>
    public float Reach { get; } = (float)Math.Cos(Math.Atan(tangent * 2.1));

    /// <param name="direction">Equatorial: x to the equinox, z to the north.</param>
    /// <returns>1 is half the picture's height, y upwards; infinity for what lies behind the viewer.</returns>
    public Vector2 Place(Vector3 direction)
    {
        var depth = Vector3.Dot(direction, _forward) * (float)tangent;
        return depth <= 0 ? new(float.PositiveInfinity)
            : new(Vector3.Dot(direction, _west) / depth, Vector3.Dot(direction, _north) / depth);
    }

    public bool Contains(Vector3 direction) => Vector3.Dot(direction, _forward) > Reach;

    public static Vector3 Direction(double raHours, double decDegrees)
    {
        var (sinRa, cosRa) = Math.SinCos(raHours * Math.Tau / 24);
        var (sinDec, cosDec) = Math.SinCos(double.DegreesToRadians(decDegrees));
        return new((float)(cosDec * cosRa), (float)(cosDec * sinRa), (float)sinDec);
    }
}
