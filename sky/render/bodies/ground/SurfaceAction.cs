namespace Ostrel.Sky;

/// <summary>One layer that shall be shown or hidden. Two are the same when they ask for the same thing.</summary>
public sealed class SurfaceAction(string surfaceName, bool open) : IEquatable<SurfaceAction>
{
    public string SurfaceName { get; } = surfaceName;
    public bool Open { get; } = open;

    /// <summary>The count of mode switches when it was queued.</summary>
    public int Priority { get; set; }
    public bool Playing { get; set; }

    /// <summary>The same layer, the other way.</summary>
    public bool Reverses(SurfaceAction other) => SurfaceName == other.SurfaceName && Open != other.Open;
    public bool Equals(SurfaceAction? other) => other != null && SurfaceName == other.SurfaceName && Open == other.Open;
    public override bool Equals(object? obj) => Equals(obj as SurfaceAction);
    public override int GetHashCode() => SurfaceName.GetHashCode() + (Open ? 1 : 0);
    public override string ToString() => $"/ {SurfaceName} {Open} /";
}
