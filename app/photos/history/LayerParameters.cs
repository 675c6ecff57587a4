using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>The brush stamps of one stroke or of several: four corners each.</summary>
public readonly struct LayerParameters(IReadOnlyList<Vector3> vertices, IReadOnlyList<Color> colors, IReadOnlyList<Vector2> uv)
{
    /// <summary>With lists of its own.</summary>
    public LayerParameters(LayerParameters other) : this([.. other.Vertices], [.. other.Colors], [.. other.Uv]) { }

    public IReadOnlyList<Vector3> Vertices => vertices ?? [];
    public IReadOnlyList<Color> Colors => colors ?? [];
    public IReadOnlyList<Vector2> Uv => uv ?? [];

    /// <summary>Of corners.</summary>
    public int Count => Vertices.Count;

    /// <summary>Both, one after the other.</summary>
    public LayerParameters With(LayerParameters other) =>
        other.Count == 0 ? this : new([.. Vertices, .. other.Vertices], [.. Colors, .. other.Colors], [.. Uv, .. other.Uv]);
}
