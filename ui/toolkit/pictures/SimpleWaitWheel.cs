using System.Numerics;

namespace Ostrel;

/// <summary>A picture that turns while something is awaited.</summary>
public class SimpleWaitWheel : Sprite
{
    private const float HalfTurn = 180;

    /// <summary>Half turns a second.</summary>
    public float Speed { get; set; } = 1;

    protected override void OnUpdate()
    {
        var degrees = (int)(Clock.Game * Speed * HalfTurn % 360);
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -degrees * MathF.PI / HalfTurn);
    }
}
