using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The way of one meteor over the sky, on a sphere round the observer in the axes of the sky, and how far it is.</summary>
/// <remarks>Seconds. The time counts down and goes on below 0 while the next meteor is waited for.</remarks>
public sealed class MeteorTrack
{
    public Vector3 startPosition { get; set; }
    public Vector3 finishPosition { get; set; }
    public Vector3 headPosition { get; set; }
    public Vector3 tailPosition { get; set; }

    /// <summary>What it turns about, and by how many radians: half round the sky is possible, where the ends alone don't tell the way.</summary>
    public Vector3D Axis { get; set; }
    public double Arc { get; set; }
    public float alpha { get; set; }
    public float pauseTime { get; set; }
    public float totalTime { get; set; }
    public float time { get; set; }

    /// <summary>When it began, or when its pause was last set.</summary>
    public AstroDate date { get; set; }

    /// <summary>The streak's share of the way.</summary>
    public float tailPart { get; set; }
    public float scale { get; set; }

    /// <param name="left">Share of the way that is left: 1 at the start, below 0 behind the end.</param>
    public Vector3 At(double left) => (Vector3)(QuaternionD.AngleAxis((1 - left) * Arc, Axis) * (Vector3D)startPosition);
}
