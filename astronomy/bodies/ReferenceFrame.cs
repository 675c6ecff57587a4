namespace Ostrel.Astronomy;

/// <summary>The axes in which an orbit or an equator is given, as a rotation from the ecliptic of J2000.</summary>
public interface ReferenceFrame
{
    QuaternionD GetOrientation(double tjd);
}
