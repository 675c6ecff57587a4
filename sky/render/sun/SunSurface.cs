using System.Numerics;

namespace Ostrel.Sky;

/// <summary>What the layers of stars share.</summary>
public static class SunSurface
{
    private static readonly Quaternion Upright = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);

    /// <summary>Puts a disc that lies in its x-z plane before a sphere, so that it covers the sphere's outline as the camera sees it.</summary>
    /// <param name="shift">How much nearer than the outline.</param>
    public static void PlaceObjectBeforeCamera(float radius, float shift, Vector3 cameraPosition, float cameraDistance, Vector3 basePosition, SceneObject transformObject)
    {
        if (cameraDistance <= 0) return;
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
        transformObject.Rotation = (Quaternion)QuaternionD.LookRotation(-toCamera) * Upright;
    }
}
