/*
 * Centres a backdrop on the sun, turned as the caller says and ten times as large as the viewer's
 * far distance.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Places what lies behind the whole solar system.</summary>
internal static class Backdrop
{
    public static void Place(SceneObject backdrop, SpaceViewer viewer, SolarObject? sun, QuaternionD rotation)
    {
        // Lacking any of these, the backdrop stays as it was.
        if (sun == null || viewer.TimeData == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        backdrop.Position = viewer.AstroToScene(sun.GetPosition(viewer.TimeData.Jd, navigator), true, false);
        backdrop.Rotation = viewer.AstroToScene(rotation, true);
        backdrop.LocalScale = new Vector3(10 * (float)viewer.Far);
    }
}
