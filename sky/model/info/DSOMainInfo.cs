namespace Ostrel.Sky;

/// <summary>How a model lies in space.</summary>
/// <param name="Axis">What it is turned about.</param>
/// <param name="Angle">Degrees.</param>
public sealed record DSOMainInfo(Vector3D Axis, double Angle);
