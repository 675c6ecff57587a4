using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A globe: turned as the object is, as large as the viewer shows it, with pictures as fine as its size needs.</summary>
public class SolarBody : BaseBody
{
    public override void Init(SolarObject solarObject, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(solarObject, timeData, viewer, infoState, mainTag);
        if (solarObject.Flatness == 1)
            return;
        foreach (var surface in Surfaces.Values)
            if (surface is not RingSurface)
                surface.SceneObject.LocalScale = new Vector3(1, (float)solarObject.Flatness, 1);
    }

    public override void UpdateScale() => SceneObject.LocalScale = new Vector3((float)Viewer.SurfaceRadius(SolarObject, TimeData.Jd));

    public override void UpdateTransformation()
    {
        if (SkyCoreBase.Navigator is { } navigator)
            SceneObject.Rotation = Viewer.AstroToScene(SolarObject.LocalRotation(TimeData.Jd, navigator), TimeData.Jd, true);
        base.UpdateTransformation();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsVisible)
            LoadResources();
    }
}
