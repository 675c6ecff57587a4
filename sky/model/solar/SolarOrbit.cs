using Ostrel.Astronomy;

namespace Ostrel.Sky;

/// <summary>The orbit of a body over a span of time, through a cache in front of its theory.</summary>
public sealed class SolarOrbit
{
    /// <summary>Coarser ones shift the Moon and Venus by minutes of arc.</summary>
    public const double Accuracy = 0.1;

    public SolarOrbit(string? name, SolarObject? parent, OrbitType orbitType, IBodyMath bodyMath, bool regularOrbit = false, double accuracy = Accuracy)
    {
        (this.name, this.parent, this.orbitType, this.bodyMath, this.regularOrbit) = (name, parent, orbitType, bodyMath, regularOrbit);
        orbit = new OrbitCache(name ?? "", bodyMath, GetRealParentPosition, regularOrbit, accuracy);
        bodyMath.Cache = orbit;
    }

    public SolarOrbit(string? name, SolarObject? parent, IBodyMath bodyMath) : this(name, parent, OrbitType.Orbiting, bodyMath) { }

    /// <summary>The same way under another name, for all time.</summary>
    public SolarOrbit(string? name, SolarOrbit other) =>
        (this.name, parent, orbitType, bodyMath, regularOrbit, orbit) = (name, other.parent, other.orbitType, other.bodyMath, other.regularOrbit, other.orbit);

    /// <summary>In orbit, standing on the parent, or held at a point over it.</summary>
    public enum OrbitType { Orbiting, Stationary, Passing }

    /// <summary>Julian dates; the second one is no longer part of it.</summary>
    public double startJD { get; set; } = double.NegativeInfinity;
    public double finishJD { get; set; } = double.PositiveInfinity;
    public OrbitType orbitType { get; }
    public bool regularOrbit { get; }
    public IBodyMath bodyMath { get; private set; }
    public OrbitCache orbit { get; }

    /// <summary>Null for the Sun.</summary>
    public SolarObject? parent { get; set; }
    public string? name { get; }

    /// <summary>For lines of the log.</summary>
    public string LogString => $"{bodyMath}({parent?.name}), type = {orbitType}";

    public bool IsInside(double JD) => startJD <= JD && JD < finishJD;

    /// <summary>The parent's place from the Sun.</summary>
    public Vector3D GetRealParentPosition(double jd) => parent?.OrbitByJd(jd)?.orbit.GetRealPositionFromCache(jd) ?? default;

    public QuaternionD? GetSelfRotation(double JD) =>
        bodyMath.HasRotation() ? QuaternionD.Rh2Lh2(QuaternionD.Conjugate(bodyMath.GetSpin(JD) * bodyMath.GetEquatorOrientation(JD))) : null;

    /// <summary>Goes on with other elements.</summary>
    public void Replace(IBodyMath other, double accuracy)
    {
        bodyMath = other;
        orbit.SetBodyMath(other);
        orbit.SetAccuracy(accuracy);
        other.Cache = orbit;
    }
}
