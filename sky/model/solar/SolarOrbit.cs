using Ostrel.Astronomy;

namespace Ostrel.Sky;

/// <summary>The orbit of a body over a span of time, through a cache in front of its theory.</summary>
public sealed class SolarOrbit
{
    /// <summary>Coarser ones shift the Moon and Venus by minutes of arc.</summary>
    public const double Accuracy = 0.1;

    public SolarOrbit(string? name, SolarObject? parent, OrbitType orbitType, IBodyMath bodyMath, bool regularOrbit = false, double accuracy = Accuracy)
    {
        Name = name;
        Parent = parent;
        Kind = orbitType;
        BodyMath = bodyMath;
        RegularOrbit = regularOrbit;
        Orbit = new OrbitCache(name ?? "", bodyMath, GetRealParentPosition, regularOrbit, accuracy);
        bodyMath.Cache = Orbit;
    }

    public SolarOrbit(string? name, SolarObject? parent, IBodyMath bodyMath) : this(name, parent, OrbitType.Orbiting, bodyMath) { }

    /// <summary>The same way under another name, for all time.</summary>
    public SolarOrbit(string? name, SolarOrbit other)
    {
        Name = name;
        Parent = other.Parent;
        Kind = other.Kind;
        BodyMath = other.BodyMath;
        RegularOrbit = other.RegularOrbit;
        Orbit = other.Orbit;
    }

    /// <summary>In orbit, standing on the parent, or held at a point over it.</summary>
    public enum OrbitType { Orbiting, Stationary, Passing }

    /// <summary>Julian dates; the second one is no longer part of it.</summary>
    public double StartJD { get; set; } = double.NegativeInfinity;
    public double FinishJD { get; set; } = double.PositiveInfinity;
    public OrbitType Kind { get; }
    public bool RegularOrbit { get; }
    public IBodyMath BodyMath { get; private set; }
    public OrbitCache Orbit { get; }

    /// <summary>Null for the Sun.</summary>
    public SolarObject? Parent { get; set; }
    public string? Name { get; }

    /// <summary>For lines of the log.</summary>
    public string LogString => $"{BodyMath}({Parent?.Name}), type = {Kind}";

    public bool IsInside(double jd) => StartJD <= jd && jd < FinishJD;

    /// <summary>The parent's place from the Sun.</summary>
    public Vector3D GetRealParentPosition(double jd) => Parent?.OrbitByJd(jd)?.Orbit.GetRealPositionFromCache(jd) ?? default;

    public QuaternionD? GetSelfRotation(double jd) =>
        BodyMath.HasRotation() ? QuaternionD.Rh2Lh2(QuaternionD.Conjugate(BodyMath.GetSpin(jd) * BodyMath.GetEquatorOrientation(jd))) : null;

    /// <summary>Goes on with other elements.</summary>
    public void Replace(IBodyMath other, double accuracy)
    {
        BodyMath = other;
        Orbit.SetBodyMath(other);
        Orbit.SetAccuracy(accuracy);
        other.Cache = Orbit;
    }
}
