using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A small Moon, lit as on its day.</summary>
public sealed class MoonPhaseControl : Sprite
{
    private static readonly PropertyId _lightId = "_Light";

    private Vector4 _light;
    private float _lightSetFor;

    /// <summary>Radians.</summary>
    /// <param name="phaseAngle">0 is full, positive while it waxes.</param>
    /// <param name="moonAngle">By which its north leans.</param>
    public void UpdateState(float phaseAngle, float moonAngle)
    {
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, moonAngle);
        _light = LightOf(phaseAngle);
        _lightSetFor = 0;
    }

    /// <summary>Towards the Sun: x to the right, z to the viewer.</summary>
    internal static Vector4 LightOf(float phaseAngle) => new(MathF.Sin(phaseAngle), 0, MathF.Cos(phaseAngle), 0);

    public override void OnLayout()
    {
        base.OnLayout();

        // The material is another one at another scale.
        if (_lightSetFor == PixelScale)
            return;
        _lightSetFor = PixelScale;
        OwnMaterial()?.Set(_lightId, _light);
    }
}
