using System.Numerics;

namespace Ostrel.Sky;

/// <summary>How a camera that is about to draw a body sees it. One record is used again and again: copy what you keep.</summary>
public sealed class WillRenderInfo
{
    public int cameraId;

    /// <summary>The radius, as a share of half the picture's height.</summary>
    public float verticalScreenSize;

    /// <summary>In the body's own space, where its radius is 1.</summary>
    public Vector3 localCameraPosition;
    public Vector3 worldCameraPosition;
    public float localDistance;

    /// <summary>Of half the vertical field of view.</summary>
    public float cameraTan;

    /// <summary>Takes the view of a camera on a body.</summary>
    public void Take(Camera camera, SceneObject body)
    {
        cameraId = camera.Id;
        worldCameraPosition = camera.SceneObject.Position;
        localCameraPosition = body.ToLocal(worldCameraPosition);
        localDistance = localCameraPosition.Length();
        cameraTan = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        verticalScreenSize = 1 / localDistance / cameraTan;
    }
}
