/*
 * After the base class has updated visibility and colour, hands the Sun's scene position to the
 * material that the arcs share. While the arcs, the Sun or the navigator are missing, nothing is
 * written and the material keeps the position it had.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The arcs round the Sun, whose shader knows where the Sun is.</summary>
public sealed class NxProProminencesSurface : ProminencesSurface
{
    private static readonly PropertyId _sunPosId = "_SunPos";

    private IObjects? _objects;

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _objects = ServiceInitializer.Instance<IObjects>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsReady || !Pro.IsAlive() || _objects?.Sun is not { } sun || SkyCoreBase.Navigator is not { } navigator)
            return;
        Pro!.Material.Set(_sunPosId, new Vector4(Viewer.AstroToScene(sun.GetPosition(TimeData.Jd, navigator), true, false), 0));
    }
}
