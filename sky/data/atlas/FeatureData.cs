using System.Numerics;

namespace Ostrel.Sky.Atlas;

/// <summary>A named feature on the ground of a body.</summary>
public record struct FeatureData
{
    public FeatureData() { }

    /// <summary>On the unit sphere in the body's own frame, y towards its north pole.</summary>
    public Vector3 Loc { get; set; }
    public string Name { get; set; } = "";

    /// <summary>Of its label, in radii of the body; -1 until that radius is known.</summary>
    public float DrawSize { get; set; }

    /// <summary>Degrees.</summary>
    public float Lat { get; set; }

    /// <summary>Degrees, positive to the east.</summary>
    public float Lon { get; set; }

    /// <summary>The place of its category in the atlas.</summary>
    public int Kind { get; set; }

    /// <summary>Kilometres.</summary>
    public float RealSize { get; set; }

    public readonly bool Equals(FeatureData other) => Kind == other.Kind && Name == other.Name;
    public override readonly int GetHashCode() => unchecked((31 * Name.GetHashCode()) + Kind);
}
