/*
 * Works out damped movement, guarded division, the geometry of an atmosphere's shell, and
 * directions as places on a map. The Dampen methods turn a rate and a time into a share through
 * DampenFactor, and MoveTowards, or Dampen3's own check, stops the step at the target. Divide,
 * Reciprocal and Acos answer 0 for a zero divisor or an argument out of range, and the horizon
 * formulas build on Divide and Acos.
 */
using System.Numerics;

namespace Ostrel;

public static partial class Helper
{
    private const float E = 2.7182817f;

    /// <summary>The share of the way that a damped movement covers in the time.</summary>
    public static float DampenFactor(float dampening, float elapsed) => 1 - MathF.Pow(E, -dampening * elapsed);

    public static float MoveTowards(float current, float target, float maxDelta) =>
        current < target ? Math.Min(target, current + maxDelta) : Math.Max(target, current - maxDelta);

    /// <summary>
    /// The share alone leaves the same remainder however the time is cut into frames; minStep adds
    /// a constant speed, so that the end is reached. From 0 to 10 with dampening 1 and elapsed 1
    /// the step is about 6.32.
    /// </summary>
    public static float Dampen(float current, float target, float dampening, float elapsed, float minStep = 0) =>
        MoveTowards(current, target, (Math.Abs(target - current) * DampenFactor(dampening, elapsed)) + (minStep * elapsed));

    /// <param name="maxDelta">Degrees.</param>
    public static Quaternion MoveTowards(Quaternion current, Quaternion target, float maxDelta)
    {
        var angle = Angle(current, target);
        // Equal rotations have angle 0, which must not be divided by; the clamp keeps the turn
        // from passing the target.
        return Quaternion.Slerp(current, target, angle == 0 ? 0 : Math.Clamp(maxDelta / angle, 0, 1));
    }

    public static Quaternion Dampen(Quaternion current, Quaternion target, float dampening, float elapsed, float minStep = 0) =>
        MoveTowards(current, target, (Angle(current, target) * DampenFactor(dampening, elapsed)) + (minStep * elapsed));

    public static Vector3 Dampen3(Vector3 current, Vector3 target, float dampening, float elapsed, float minStep = 0)
    {
        var distance = Vector3.Distance(current, target);
        var step = (distance * DampenFactor(dampening, elapsed)) + (minStep * elapsed);
        // Lands exactly on the target once the step covers the distance; testing for 0 first
        // avoids dividing by it.
        return distance == 0 || (step >= 0 && distance <= step) ? target : current + ((target - current) / distance * step);
    }

    public static float Divide(float a, float b) => b == 0 ? 0 : a / b;
    public static Vector2 Divide2(float x, float y, float x2, float y2) => new(Divide(x, x2), Divide(y, y2));

    /// <summary>Only 0 and the tiniest numbers.</summary>
    public static bool Zero(float v) => Math.Abs(v) < Math.Max(1e-6f * Math.Abs(v), 8 * float.Epsilon);
    public static float Reciprocal(float v) => Zero(v) ? 0 : 1 / v;
    public static Vector3 Reciprocal3(Vector3 xyz) => new(Reciprocal(xyz.X), Reciprocal(xyz.Y), Reciprocal(xyz.Z));
    public static float Acos(float v) => v is >= -1 and <= 1 ? MathF.Acos(v) : 0;

    /// <summary>
    /// Length of the tangent to the sphere: radius 3 seen from 5 gives 4; on or below the surface
    /// it is 0.
    /// </summary>
    public static float DistanceToHorizon(float radius, float distanceToCenter) =>
        radius < distanceToCenter ? MathF.Sqrt((distanceToCenter * distanceToCenter) - (radius * radius)) : 0;

    public static void CalculateAtmosphereThicknessAtHorizon(float groundRadius,
        float skyRadius, float distance, out float groundThickness, out float skyThickness)
    {
        // Half the chord that touches the ground inside the sky: radii 3 and 5 give 4. Seen from
        // distance 3 the results are 2 and 4, from 5 they are 4 and 8.
        var height = skyRadius * MathF.Sin(Acos(Divide(groundRadius, skyRadius)));
        var depth = Math.Min(DistanceToHorizon(groundRadius, distance), height);
        groundThickness = Math.Max(depth, skyRadius - groundRadius);
        skyThickness = height + depth;
    }

    /// <summary>Longitude from +z toward +x, and latitude above the x-z plane, in radians.</summary>
    public static Vector2 CartesianToPolar(Vector3 xyz) => new(MathF.Atan2(xyz.X, xyz.Z), MathF.Asin(xyz.Y / xyz.Length()));

    public static Vector2 CartesianToPolarUV(Vector3 xyz)
    {
        var polar = CartesianToPolar(xyz);
        // Longitude 0 lands in the middle and +x at 0.25; the floor wraps the edge at 1 back to 0.
        var u = 0.5f - (polar.X / MathF.Tau);
        return new Vector2(Math.Clamp(u - MathF.Floor(u), 0, 1), 0.5f + (polar.Y / MathF.PI));
    }

    public static Color Brighten(Color color, float brightness) => new(color.R * brightness, color.G * brightness, color.B * brightness, color.A);
    public static Color Premultiply(Color color) => Brighten(color, color.A);
    public static Matrix4 Rotation(Quaternion q) => Matrix4.Rotation(q);
    public static Matrix4 Translation(Vector3 xyz) => Matrix4.Translation(xyz);
    public static Matrix4 Scaling(float s) => Matrix4.Scale(new Vector3(s));
    public static Matrix4 Scaling(Vector3 xyz) => Matrix4.Scale(xyz);

    private static float Angle(Quaternion a, Quaternion b)
    {
        // A quaternion and its negative are the same turn, hence the absolute value. Above
        // 0.999999, which is within about 0.16 degrees, rotations count as equal.
        var dot = Math.Min(Math.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 0.999999f ? 0 : float.RadiansToDegrees(2 * MathF.Acos(dot));
    }
}
