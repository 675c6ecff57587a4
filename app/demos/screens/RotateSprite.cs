using System.Numerics;

namespace Ostrel;

/// <summary>Turns its object steadily about its own z axis.</summary>
internal sealed class RotateSprite : Component
{
    /// <summary>Degrees per second.</summary>
    public float Speed { get; set; } = 1;

    protected override void OnUpdate() =>
        SceneObject.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Clock.Delta * Speed * MathF.PI / 180);
}
