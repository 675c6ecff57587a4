using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A small Moon, lit as on its day.</summary>
public sealed class MoonPhaseControl : Sprite
{
    private static readonly PropertyId Light = "_Light";

    /// <summary>Radians.</summary>
    /// <param name="phaseAngle">0 is full, positive while it waxes.</param>
    /// <param name="moonAngle">By which its north leans.</param>
    public void UpdateState(float phaseAngle, float moonAngle)
    {
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, moonAngle);
        OwnMaterial()?.Set(Light, new Vector4(MathF.Sin(phaseAngle), 0, MathF.Cos(phaseAngle), 0));
    }
}
