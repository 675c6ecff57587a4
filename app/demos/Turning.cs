/*
 * Sets the object's rotation anew on each update from the scene clock alone, so a rotation given
 * to it elsewhere is overwritten.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>Swings its object to and fro about the vertical.</summary>
internal sealed class Turning : Component
{
    public float SwingDegrees { get; set; } = 5;

    public float SecondsPerSwing { get; set; } = 12;

    protected override void OnUpdate()
    {
        // With 12 seconds per swing, second 3 gives a quarter turn of phase, and so the full 5
        // degrees.
        var phase = (float)(Clock.SinceScene / SecondsPerSwing * Math.Tau);
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Sin(phase) * SwingDegrees * MathF.PI / 180);
    }
}
