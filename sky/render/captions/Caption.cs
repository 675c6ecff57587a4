using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A text that turns with the viewer and leans like the names of objects.</summary>
public class Caption : UsualText
{
    private static readonly PropertyId _angleId = "_Angle";

    /// <summary>The one who looks; without one, the current viewer.</summary>
    public IViewer? Viewer { get; set; }

    /// <param name="angle">Degrees.</param>
    public void SetAngle(double angle)
    {
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(angle));
        Material?.Set(_angleId, new Vector4((float)sin, (float)cos, 0, 0));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Turn();
    }

    protected override void OnLateUpdate() => Turn();

    private void Turn()
    {
        if ((Viewer ?? SkyCoreBase.Viewer) is { } viewer)
            SceneObject.Rotation = viewer.AstroToScene(viewer.Rotation, true);
        SetAngle(SkyCoreBase.AngleForCaptions);
    }
}
