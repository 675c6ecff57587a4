using Ostrel.Sky;

namespace Ostrel;

/// <summary>Reads from the older catalogue which model a deep-sky object has, and works out from its axes how that lies in space.</summary>
internal sealed class OlderModels : IDSOInfoProvider
{
    private const double Thickness = 0.12;

    public DSOGalaxyInfo? GalaxyInfo(int id) => ObjectsDB.GetDSOGalaxyInfo(id);
    public DSOGlobularInfo? GlobularInfo(int id) => ObjectsDB.GetDSOGlobularInfo(id);
    public DSONebulaInfo? NebulaInfo(int id) => ObjectsDB.GetDSONebulaInfo(id);

    public DSOMainInfo? TransformInfo(int id)
    {
        if (ObjectsDB.GetDeepSpaceObject(id) is not { } dso)
            return null;
        if (NebulaInfo(id) is { } nebula)
            return Info(DSOMainInfo.InfoType.Tomography, QuaternionD.LookRotation(dso.Direction, Vector3D.Up) * nebula.BaseRotation);
        if (GalaxyInfo(id) is { } galaxy)
            return Info(DSOMainInfo.InfoType.Galaxy, Lie(dso, galaxy));
        return GlobularInfo(id) == null ? null : new(id, DSOMainInfo.InfoType.Globular, Vector3D.Up, 0);

        // What a record says is undone by who reads it.
        DSOMainInfo Info(DSOMainInfo.InfoType model, QuaternionD rotation)
        {
            var (axis, half) = (new Vector3D(-rotation.X, -rotation.Y, -rotation.Z), Math.Acos(Math.Clamp(rotation.W, -1, 1)));
            return new(id, model, axis.Normalized, double.RadiansToDegrees(2 * half));
        }
    }

    /// <summary>The long axis of the model is its x, and y stands on the disc.</summary>
    private static QuaternionD Lie(DeepSpaceObject dso, DSOGalaxyInfo galaxy)
    {
        var north = SkyUtils.RaDecToWorld(0, 90).Normalized;
        var forward = dso.Direction;
        var up = (north - (forward * Vector3D.Dot(north, forward))).Normalized;

        // From north over east, which is left on the sky.
        var along = QuaternionD.AngleAxis(double.DegreesToRadians(dso.OrientationAngle ?? 0), forward) * up;
        var ratio = Math.Min((dso.MinorSize ?? 1) / (dso.MajorSize ?? 1), 1);
        var tilt = galaxy.Type is >= DSOGalaxyInfo.GalaxyType.E0 and <= DSOGalaxyInfo.GalaxyType.E7
            ? Math.PI / 2
            : Math.Acos(Math.Sqrt(Math.Max((ratio * ratio) - (Thickness * Thickness), 0) / (1 - (Thickness * Thickness))));
        var pole = QuaternionD.AngleAxis(tilt, along) * -forward;
        return QuaternionD.LookRotation(Vector3D.Cross(along, pole), pole);
    }
}
