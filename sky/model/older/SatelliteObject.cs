using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Which model a satellite of the older catalogue has, and how it is turned.</summary>
public sealed class SatelliteObject
{
    public int NoradID { get; set; }
    public string? ModelTag { get; set; }

    /// <summary>What the model is turned about.</summary>
    public float BaseRotationX { get; set; }
    public float BaseRotationY { get; set; }
    public float BaseRotationZ { get; set; }

    /// <summary>Degrees.</summary>
    public float BaseRotationAngle { get; set; }

    /// <summary>None without an axis.</summary>
    public Quaternion BaseRotation => Quaternion.CreateFromAxisAngle(
        new Vector3(BaseRotationX, BaseRotationY, BaseRotationZ).Unit(), float.DegreesToRadians(BaseRotationAngle));
}
