using System.Numerics;
using static Ostrel.Sky.DSOGalaxyInfo;

namespace Ostrel.Sky;

/// <summary>A galaxy as the cloud of points that belongs to its type.</summary>
public sealed class GalaxySceneObject : DeepSpaceModelSceneObject
{
    private DSOGalaxyInfo? _info;

    /// <summary>A disc is brightest when it is seen from above.</summary>
    /// <param name="type">Of the galaxy.</param>
    /// <param name="direction">From the viewer.</param>
    /// <param name="rotation">Of the model; y is the disc's axis.</param>
    public static float Brightness(GalaxyType type, Vector3 direction, Quaternion rotation)
    {
        var isRound = type is >= GalaxyType.E0 and <= GalaxyType.E3;
        var light = isRound ? 1 : Math.Max(Math.Abs(Vector3.Dot(direction, Vector3.Transform(Vector3.UnitY, rotation))), 0.2f);
        if (type > GalaxyType.E3)
            light = Math.Max(light * Math.Abs(Vector3.Dot(direction, Vector3.Transform(Vector3.UnitX, rotation))), 0.45f);
        return light * (type is >= GalaxyType.E0 and <= GalaxyType.E7 ? 2.5f : 5) * 0.1f;
    }

    public override void LoadResources()
    {
        if (_info != null)
            LoadModel("Galaxy_" + _info.TypeText);
    }

    protected override void OnStart()
    {
        _info = ServiceInitializer.Instance<IDSOInfoProvider>()?.GalaxyInfo(Dso.Id);
        base.OnStart();
    }

    protected override void Refresh()
    {
        // In the axes of the sky: those of the scene may turn with the view.
        if (_info?.Type is { } type)
            BrightnessCorrection = Brightness(type, (Vector3)Dso.GetPosition(Jd, SkyCoreBase.Navigator).Normalized, (Quaternion)RealRot);
        base.Refresh();
    }
}
