using System.Numerics;

namespace Ostrel.Content;

/// <summary>A square map of a globe while it is painted: bottom row first, longitude 0 in the middle, as amounts of light.</summary>
internal sealed class GlobePicture(int size)
{
    public int Size => size;

    public Vector3[] Pixels { get; private set; } = new Vector3[size * size];

    public void Paint(Func<Spot, Vector3> colour) => Parallel.For(0, size, y =>
    {
        for (var x = 0; x < size; x++)
            Pixels[(y * size) + x] = colour(Spot.Of((((y + 0.5f) / size) - 0.5f) * 180, (((x + 0.5f) / size) - 0.5f) * 360));
    });

    /// <summary>Shifts the colours softly until each cell has the mean that was measured; fine detail stays.</summary>
    /// <returns>What is left, of 255.</returns>
    public float Match(CellColours wanted)
    {
        var across = CellColours.Across(size);
        for (var round = 0; round < 18; round++)
        {
            var factors = wanted.Over(CellColours.Measure(Pixels, size));
            Parallel.For(0, size, () => new Vector3[size], (y, _, row) =>
            {
                factors.Read((((y + 0.5f) / size) - 0.5f) * 180, across, row);
                for (var x = 0; x < size; x++)
                    Pixels[(y * size) + x] = Vector3.Clamp(Pixels[(y * size) + x] * row[x], Vector3.Zero, Vector3.One);
                return row;
            }, _ => { });
        }

        return wanted.Difference(CellColours.Measure(Pixels, size));
    }

    /// <summary>Half as large, each pixel the mean of four.</summary>
    public GlobePicture Half()
    {
        var half = new GlobePicture(size / 2);
        Parallel.For(0, half.Size, y =>
        {
            for (var x = 0; x < half.Size; x++)
            {
                var i = (y * 2 * size) + (x * 2);
                half.Pixels[(y * half.Size) + x] = (Pixels[i] + Pixels[i + 1] + Pixels[i + size] + Pixels[i + size + 1]) / 4;
            }
        });
        return half;
    }
}
