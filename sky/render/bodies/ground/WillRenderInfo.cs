using System.Numerics;

namespace Ostrel.Sky;

/// <summary>How a camera that is about to draw a body sees it. One record is used again and again: copy what you keep.</summary>
public sealed class WillRenderInfo
{
    public int CameraId;

    /// <summary>The radius, as a share of half the picture's height.</summary>
    public float VerticalScreenSize;

    /// <summary>In the body's own space, where its radius is 1.</summary>
    public Vector3 LocalCameraPosition;
    public Vector3 WorldCameraPosition;
    public float LocalDistance;

    /// <summary>Of half the vertical field of view.</summary>
    public float CameraTan;

    /// <summary>Takes the view of a camera on a body.</summary>
    public void Take(Camera camera, SceneObject body)
    {
        CameraId = camera.Id;
        WorldCameraPosition = camera.SceneObject.Position;
        LocalCameraPosition = body.ToLocal(WorldCameraPosition);
        LocalDistance = LocalCameraPosition.Length();
        CameraTan = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        VerticalScreenSize = 1 / LocalDistance / CameraTan;
    }
}
