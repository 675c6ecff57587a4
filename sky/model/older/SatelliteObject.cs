using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Which model a satellite of the older catalogue has, and how it is turned.</summary>
public sealed class SatelliteObject
{
    public int noradID { get; set; }
    public string? modelTag { get; set; }

    /// <summary>What the model is turned about.</summary>
    public float baseRotationX { get; set; }
    public float baseRotationY { get; set; }
    public float baseRotationZ { get; set; }

    /// <summary>Degrees.</summary>
    public float baseRotationAngle { get; set; }

    /// <summary>None without an axis.</summary>
    public Quaternion baseRotation => Quaternion.CreateFromAxisAngle(
        new Vector3(baseRotationX, baseRotationY, baseRotationZ).Unit(), float.DegreesToRadians(baseRotationAngle));
}
