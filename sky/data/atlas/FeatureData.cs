using System.Numerics;

namespace Ostrel.Sky.Atlas;

/// <summary>A named feature on the ground of a body.</summary>
public record struct FeatureData
{
    public FeatureData() { }

    /// <summary>On the unit sphere in the body's own frame, y towards its north pole.</summary>
    public Vector3 loc { get; set; }
    public string name { get; set; } = "";

    /// <summary>Of its label, in radii of the body; -1 until that radius is known.</summary>
    public float drawSize { get; set; }

    /// <summary>Degrees.</summary>
    public float lat { get; set; }

    /// <summary>Degrees, positive to the east.</summary>
    public float lon { get; set; }

    /// <summary>The place of its category in the atlas.</summary>
    public int kind { get; set; }

    /// <summary>Kilometres.</summary>
    public float realSize { get; set; }

    public readonly bool Equals(FeatureData other) => kind == other.kind && name == other.name;
    public override readonly int GetHashCode() => unchecked((31 * name.GetHashCode()) + kind);
}
