using System.IO.Compression;
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Collects the points of a model and writes them as a packed mesh. The model's diameter is about 1.</summary>
internal sealed class PointCloud
{
    /// <summary>Pixels that the model's diameter has when it fills a window: light and sizes are meant for that.</summary>
    public const float Pixels = 576;

    /// <summary>Diameter of a point of full size, in pixels.</summary>
    private const float FullSize = 18;

    private readonly List<(Vector3 Place, Color Light)> _points = [];

    public int Count => _points.Count;

    /// <param name="place">In the model.</param>
    /// <param name="color">With 1 as the brightest channel; black hides what was added before.</param>
    /// <param name="light">All that the point gives: 1 for a whole pixel of white.</param>
    /// <param name="size">Diameter, pixels.</param>
    public void Add(Vector3 place, Vector3 color, float light, float size)
    {
        // A point is brightest in its middle, and a third of that over its whole disc. The shader multiplies by the size.
        var middle = color * (light * 12 / (MathF.PI * size * size) * (FullSize / size));
        _points.Add((Rounded(place), new(Short(middle.X), Short(middle.Y), Short(middle.Z), Short(size / FullSize))));
    }

    /// <summary>Mixes them from one place in the order on, so that no part of the model lies before another one.</summary>
    public void Shuffle(Random random, int first = 0)
    {
        for (var i = _points.Count - 1; i > first; i--)
        {
            var other = random.Next(first, i + 1);
            (_points[i], _points[other]) = (_points[other], _points[i]);
        }
    }

    /// <param name="files">Where to.</param>
    /// <param name="name">"DSO/Mesh/Galaxy_Sb".</param>
    public void Write(StepFiles files, string name)
    {
        using var mesh = new Mesh { Name = Path.GetFileName(name) };

        // Of four vertices one is drawn.
        mesh.SetPositions([.. _points.SelectMany(point => Enumerable.Repeat(point.Place, 4))]);
        mesh.SetColors([.. _points.SelectMany(point => Enumerable.Repeat(point.Light, 4))]);
        mesh.ComputeBounds();
        using var file = new GZipStream(File.Create(files.Write($"{name}.{Utils.BundleExtension}")), CompressionLevel.SmallestSize);
        file.Write(mesh.Encode());
    }

    // Finer steps can't be seen, and coarse ones pack well.
    private static Vector3 Rounded(Vector3 place)
    {
        const float Steps = 4096;
        return new Vector3(MathF.Round(place.X * Steps), MathF.Round(place.Y * Steps), MathF.Round(place.Z * Steps)) / Steps;
    }

    private static float Short(float number) => BitConverter.UInt32BitsToSingle(BitConverter.SingleToUInt32Bits(number) & 0xFFFC0000);
}
