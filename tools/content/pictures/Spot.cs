using System.Numerics;

namespace Ostrel.Content;

/// <summary>A place on a globe, in degrees and as a direction: x towards longitude 0, y towards 90 degrees east, z north.</summary>
internal readonly record struct Spot(float Latitude, float Longitude, Vector3 Direction)
{
    public static Spot Of(float latitude, float longitude)
    {
        var (sin, cos) = MathF.SinCos(latitude * MathF.PI / 180);
        var (sinLongitude, cosLongitude) = MathF.SinCos(longitude * MathF.PI / 180);
        return new(latitude, longitude, new(cos * cosLongitude, cos * sinLongitude, sin));
    }

    /// <summary>Longitude as seen from another one, -180 to 180.</summary>
    public float East(float longitude) => MathF.IEEERemainder(Longitude - longitude, 360);

    /// <summary>Distance from the middle of an ellipse, whose edge is at 1.</summary>
    public float In(float latitude, float longitude, float width, float height)
    {
        var x = East(longitude) * MathF.Cos(latitude * MathF.PI / 180) / (width / 2);
        var y = (Latitude - latitude) / (height / 2);
        return MathF.Sqrt((x * x) + (y * y));
    }
}
