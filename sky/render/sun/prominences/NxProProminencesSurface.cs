using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Prominences that know where the Sun stands: the shader turns them to whoever looks.</summary>
public sealed class NxProProminencesSurface : ProminencesSurface
{
    private static readonly PropertyId SunPosId = "_SunPos";

    private IObjects? objects;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        objects = ServiceInitializer.Instance<IObjects>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsReady || pro?.material is not { } material || objects?.Sun is not { } sun || SkyCoreBase.Navigator is not { } navigator) return;
        material.Set(SunPosId, new Vector4(Viewer.AstroToScene(sun.GetPosition(timeData.Jd, navigator), timeData.Jd, true, false), 0));
    }
}
