using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The arcs round the Sun, whose shader knows where the Sun is.</summary>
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
        if (!IsReady || !pro.IsAlive() || objects?.Sun is not { } sun || SkyCoreBase.Navigator is not { } navigator)
            return;
        pro!.material.Set(SunPosId, new Vector4(Viewer.AstroToScene(sun.GetPosition(timeData.Jd, navigator), true, false), 0));
    }
}
