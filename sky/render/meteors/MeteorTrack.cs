using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The way of one meteor over the sky, on a sphere round the observer in the axes of the sky, and how far it is.</summary>
/// <remarks>Seconds. The time counts down and goes on below 0 while the next meteor is waited for.</remarks>
public sealed class MeteorTrack
{
    public Vector3 StartPosition { get; set; }
    public Vector3 FinishPosition { get; set; }
    public Vector3 HeadPosition { get; set; }
    public Vector3 TailPosition { get; set; }

    /// <summary>What it turns about, and by how many radians: half round the sky is possible, where the ends alone don't tell the way.</summary>
    public Vector3D Axis { get; set; }
    public double Arc { get; set; }
    public float Alpha { get; set; }
    public float PauseTime { get; set; }
    public float TotalTime { get; set; }
    public float Time { get; set; }

    /// <summary>When it began, or when its pause was last set.</summary>
    public AstroDate Date { get; set; }

    /// <summary>The streak's share of the way.</summary>
    public float TailPart { get; set; }
    public float Scale { get; set; }

    /// <param name="left">Share of the way that is left: 1 at the start, below 0 behind the end.</param>
    public Vector3 At(double left) => (Vector3)(QuaternionD.AngleAxis((1 - left) * Arc, Axis) * (Vector3D)StartPosition);
}
