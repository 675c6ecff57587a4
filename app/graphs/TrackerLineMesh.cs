using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The line under the curves of a graph: it moves with the flat camera that looks at the graph.</summary>
public class TrackerLineMesh : LineMesh
{
    private static readonly PropertyId _cameraHeightId = "_CameraHeight", _cameraAspectId = "_CameraAspect";

    public override void RefreshParameters(double jd, int from, int firstVisible, int lastVisible, Vector3D current, Vector3D shift)
    {
        base.RefreshParameters(jd, from, firstVisible, lastVisible, current, shift + (BasePosition * (SceneObject.LocalScale.X - 1)));
        if (Viewer == null)
            return;
        OwnMaterial.Set(_cameraHeightId, Viewer.Height);
        OwnMaterial.Set(_cameraAspectId, Viewer.Height / Screen.Width);
    }
}
