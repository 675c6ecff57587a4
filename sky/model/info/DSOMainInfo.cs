namespace Ostrel.Sky;

/// <summary>Which model an object has and how it lies in space.</summary>
/// <param name="Id">Of the object.</param>
/// <param name="Model">Its kind.</param>
/// <param name="Axis">What it is turned about.</param>
/// <param name="Angle">Degrees.</param>
public sealed record DSOMainInfo(int Id, DSOMainInfo.InfoType Model, Vector3D Axis, double Angle)
{
    public enum InfoType { NoModel, Tomography, Globular, Galaxy }
}
