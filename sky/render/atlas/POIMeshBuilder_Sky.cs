using System.Numerics;

namespace Ostrel.Sky.Atlas;

/// <summary>Makes the name of a feature lie on its globe, a little above the ground, as wide as the feature asks for.</summary>
public static class POIMeshBuilder_Sky
{
    private const float Height = 1.015f, HeightBySize = 0.01f;

    /// <summary>It belongs to the caller.</summary>
    public static Mesh MakeMesh(FeatureData feature, Font font, int fontSize)
    {
        var mesh = POIMeshBuilder.BuildPlainTextMesh(feature.Name, font, fontSize);
        MakeSphericalMesh(feature, mesh);
        return mesh;
    }

    /// <summary>Bends a flat text round the unit sphere.</summary>
    public static void MakeSphericalMesh(FeatureData feature, Mesh? mesh)
    {
        if (mesh == null)
        {
            Log.Error($"MESH IS NULL ({feature.Name})");
            return;
        }
        var (lat, lon) = (float.DegreesToRadians(feature.Lat), float.DegreesToRadians(feature.Lon));
        var (corner, size) = (mesh.Bounds.Min, mesh.Bounds.Max - mesh.Bounds.Min);

        // Parallels are short near the poles, and no name reaches further than half round.
        var halfWidth = feature.DrawSize / 2 / (2 * Math.Max(Math.Abs(MathF.Cos(lat)), 0.001f));
        var shrink = Math.Max(1, 2 * halfWidth / MathF.PI);
        halfWidth = Math.Min(halfWidth, MathF.PI / 2);
        var halfHeight = feature.DrawSize / 4 * (size.Y / size.X) / shrink;
        var radius = Height + (HeightBySize * feature.DrawSize);
        var positions = mesh.Positions.ToArray();
        foreach (ref var position in positions.AsSpan())
        {
            var (s, t) = ((position.X - corner.X) / size.X, (position.Y - corner.Y) / size.Y);
            var (sinLat, cosLat) = MathF.SinCos(lat - halfHeight + (2 * halfHeight * t));
            var (sinLon, cosLon) = MathF.SinCos(lon - halfWidth + (2 * halfWidth * s));
            position = radius * new Vector3(cosLat * cosLon, sinLat, cosLat * sinLon);
        }
        mesh.SetPositions(positions);
        mesh.ComputeNormals();
        mesh.ComputeBounds();
    }
}
