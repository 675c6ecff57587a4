namespace Ostrel.Sky;

/// <summary>How the body of a nebula is shown.</summary>
/// <param name="Id">Of the nebula.</param>
/// <param name="Fade">How dense its gas is.</param>
/// <param name="Scale">Of the picture of the body.</param>
/// <param name="Angle">Degrees about the axis.</param>
/// <param name="BaseAxis">What the body is turned about.</param>
public sealed record DSONebulaInfo(int Id, float Fade, float Scale, double Angle, Vector3D BaseAxis)
{
    public QuaternionD BaseRotation => QuaternionD.AngleAxis(double.DegreesToRadians(Angle), BaseAxis);
}
