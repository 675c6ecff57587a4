using System.Numerics;

namespace Ostrel;

public static partial class MathEx
{
    /// <summary>A direction from longitude and latitude in radians: longitude runs from x towards z, latitude towards y.</summary>
    public static Vector3D LonLatRadToDecart(double lon, double lat)
    {
        var (sinLon, cosLon) = Math.SinCos(lon);
        var (sinLat, cosLat) = Math.SinCos(lat);
        return new(cosLon * cosLat, sinLat, sinLon * cosLat);
    }

    public static Vector3D LonLatDegToDecart(double lon, double lat) => LonLatRadToDecart(lon * Deg2Rad, lat * Deg2Rad);

    public static void DecartToLonLatRad(Vector3D v, out double lon, out double lat)
    {
        lon = Math.Atan2(v.Z, v.X);
        lat = Latitude(v);
    }

    public static void DecartToLonLatDeg(Vector3D v, out double lon, out double lat)
    {
        DecartToLonLatRad(v, out lon, out lat);
        lon *= Rad2Deg;
        lat *= Rad2Deg;
    }

    public static Vector2 DecartToLonLatRad(Vector3 pos)
    {
        DecartToLonLatRad(pos, out var lon, out var lat);
        return new((float)lon, (float)lat);
    }

    public static Vector2 DecartToLonLatDeg(Vector3 pos)
    {
        DecartToLonLatDeg(pos, out var lon, out var lat);
        return new((float)lon, (float)lat);
    }

    /// <summary>With longitudes that begin at z and run away from x, as older tables have them.</summary>
    public static void OldDecartToLonLatRad(Vector3D v, out double lon, out double lat)
    {
        lon = -Math.Atan2(v.X, v.Z);
        lat = Latitude(v);
    }

    public static Vector2 OldDecartToLonLatDeg(Vector3 pos)
    {
        OldDecartToLonLatRad(pos, out var lon, out var lat);
        return new((float)(lon * Rad2Deg), (float)(lat * Rad2Deg));
    }

    /// <summary>To length 1, unless there is none.</summary>
    public static void Normalize(ref Vector2 v)
    {
        var length = v.Length();
        if (length != 0)
        {
            v /= length;
        }
    }

    public static float SqrDistance(in Vector3 a, in Vector3 b) => Vector3.DistanceSquared(a, b);

    public static float Distance(in Vector3 a, in Vector3 b) => Vector3.Distance(a, b);

    /// <summary>From an object's own space into that around it.</summary>
    public static Vector3D TransformPoint(Vector3D point, Vector3D position, QuaternionD rotation, Vector3D lossyScale) =>
        position + (rotation * Vector3D.Scale(point, lossyScale));

    public static Vector3D InverseTransformPoint(Vector3D point, Vector3D position, QuaternionD rotation, Vector3D lossyScale) =>
        Vector3D.Scale(QuaternionD.Conjugate(rotation) * (point - position), new(1 / lossyScale.X, 1 / lossyScale.Y, 1 / lossyScale.Z));

    /// <summary>How far a view looks above the horizon of an observer, above -π and up to π: past the zenith it goes on beyond π/2.</summary>
    public static double RotationLiftOverHorizont(QuaternionD rot, QuaternionD navigatorRot)
    {
        var q = QuaternionD.Conjugate(navigatorRot) * rot;
        return ToPI(Math.Atan2((q * Vector3D.Forward).Y, (q * Vector3D.Up).Y));
    }

    /// <summary>The first of <see cref="CircleTangents"/>.</summary>
    public static Vector3 CircleTangent(Vector3 a, Vector3 c, Vector3 s, float r) => CircleTangents(a, c, s, r)[0];

    /// <summary>Where the tangents from one point touch a circle, relative to its middle and on the side away from that point.</summary>
    /// <param name="a">The point.</param>
    /// <param name="c">The middle of the circle.</param>
    /// <param name="s">With the other two it gives the plane.</param>
    /// <param name="r">The radius.</param>
    public static Vector3[] CircleTangents(Vector3 a, Vector3 c, Vector3 s, float r)
    {
        var axis = (a - c).Unit();
        var across = Vector3.Cross(axis, Vector3.Cross(axis, (a - s).Unit())).Unit();
        return Tangents(Vector3.Distance(a, c), axis, across, r * r, r);
    }

    /// <summary>The same from s, with the squared radius r2, in the plane through the z axis. Of r only the sign counts.</summary>
    public static Vector3[] CircleTangent(Vector3 c, Vector3 s, float r, float r2)
    {
        var axis = (s - c).Unit();
        var across = ((Vector3.UnitZ - (axis.Z * axis)) * MathF.Sign(r)).Unit();
        return Tangents(Vector3.Distance(s, c), axis, across, r2, MathF.Sqrt(r2));
    }

    private static Vector3[] Tangents(float distance, Vector3 axis, Vector3 across, float squaredRadius, float radius)
    {
        var along = axis * (-squaredRadius / distance);
        var aside = across * (radius * MathF.Sqrt((distance * distance) - squaredRadius) / distance);
        return [along + aside, along - aside];
    }

    private static double Latitude(Vector3D v) => Math.Atan2(v.Y, Math.Sqrt((v.X * v.X) + (v.Z * v.Z)));
}
