using System.Numerics;

namespace Ostrel.Sky;

// What all layers of stars share.
public partial class SunSurface
{
    private static readonly Quaternion _upright = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);

    /// <summary>Puts a disc that lies in its x-z plane before a sphere, so that it covers the sphere's outline as the camera sees it.</summary>
    /// <param name="shift">How much nearer than the outline.</param>
    public static void PlaceObjectBeforeCamera(float radius, float shift, Vector3 cameraPosition,
        float cameraDistance, Vector3 basePosition, SceneObject transformObject)
    {
        if (cameraDistance <= 0)
            return;
        var edge = radius * radius / cameraDistance;
        var scale = (cameraDistance - edge - shift) * MathF.Sqrt((radius * radius) - (edge * edge)) / ((cameraDistance - edge) * radius);
        var toCamera = (cameraPosition - basePosition).Unit();
        if (float.IsNaN(scale))
        {
            Log.Error($"PlaceObjectBeforeCamera error ({transformObject.Name})");
            return;
        }
        transformObject.LocalScale = new Vector3(scale);
        transformObject.Position = basePosition + ((edge + shift) * toCamera);
        transformObject.Rotation = (Quaternion)QuaternionD.LookRotation(-toCamera) * _upright;
    }

    /// <summary>The part of the Sun's disc that the Moon leaves free, 0 to 1.</summary>
    /// <param name="sun">Apparent radius, as the next two in the same unit.</param>
    /// <param name="moon">Apparent radius.</param>
    /// <param name="distance">Between the two middles.</param>
    public static float FreeShare(double sun, double moon, double distance)
    {
        if (distance > sun + moon)
            return 1;
        if (moon >= sun + distance)
            return 0;
        if (distance <= sun - moon)
            return (float)(1 - (moon * moon / (sun * sun)));

        // Two segments with a common chord.
        var toChord = ((distance * distance) + (sun * sun) - (moon * moon)) / (2 * distance);
        var overlap = Segment(sun, toChord) + Segment(moon, distance - toChord);
        return (float)Math.Clamp(1 - (overlap / (Math.PI * sun * sun)), 0, 1);
    }

    /// <summary>How much of the last half minute before a total eclipse is left, from the share of the disc that is still free; 1 earlier.</summary>
    public static float LastHalfMinute(float freeShare)
    {
        const float HalfMinuteBefore = 0.0025f;

        // The area of the last crescent goes with the time left, to the power of 1.5.
        return Math.Min(MathF.Pow(Math.Max(freeShare, 0) / HalfMinuteBefore, 2 / 3f), 1);
    }

    private static double Segment(double radius, double toChord)
    {
        var share = Math.Clamp(toChord / radius, -1, 1);
        return radius * radius * (Math.Acos(share) - (share * Math.Sqrt(1 - (share * share))));
    }
}
