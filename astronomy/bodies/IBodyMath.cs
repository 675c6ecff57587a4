namespace Ostrel.Astronomy;

/// <summary>Where a body of the solar system stands and how it is turned: the one face of every model.</summary>
/// <remarks>
/// Positions are relative to the parent body, in radii of the Earth (6371 km). With (X, Y, Z) in the right-handed mean
/// ecliptic of J2000 they are held as (-X, Z, -Y): left-handed, y up. Rotations stay right-handed with y up. Times are
/// Julian dates, in TDB for the solar system and in UTC for artificial satellites; no model converts them or refuses a
/// date: whoever asks looks at <see cref="Validate"/>. A model belongs to one thread at a time.
/// </remarks>
public interface IBodyMath
{
    /// <summary>The model knows how the body is turned.</summary>
    bool HasRotation();

    /// <summary>The turn of the body about its own pole.</summary>
    QuaternionD GetSpin(double jd);

    /// <summary>The direction of the pole and the node of the equator.</summary>
    QuaternionD GetEquatorOrientation(double jd);

    Vector3D GetPosition(double jd);

    /// <summary>The time of one revolution in days.</summary>
    double OrbitPeriod(double jd);

    /// <summary>The largest distance from the parent, in radii of the Earth.</summary>
    double OrbitSize(double jd);

    /// <summary>How finely the line of the orbit is to be drawn.</summary>
    double Curvature { get; }

    /// <summary>The date lies in the span for which the model is made, both ends included.</summary>
    bool Validate(double jd);

    /// <summary>The cache that its owner has put in front of the model.</summary>
    OrbitCache? Cache { get; set; }

    /// <summary>The time of one turn in days; infinity without a rotation.</summary>
    double RotationPeriod { get; }

    double MaxValidDate { get; }

    double MinValidDate { get; }
}
