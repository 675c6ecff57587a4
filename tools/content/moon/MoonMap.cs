using System.Numerics;

namespace Ostrel.Content;

/// <summary>The photographed map of the Moon, which may be read at any place.</summary>
internal sealed class MoonMap
{
    public const string Package = "globe.gl";

    // Pixels of a face between two places that are worked out; those between them follow from these.
    private const int Stride = 8;

    private readonly int _width, _height;
    private readonly byte[] _pixels;

    public MoonMap(StepFiles files)
    {
        using var map = Texture.Decode(File.ReadAllBytes(PathOf(files)), isData: true, Maps.MostPixels)
            ?? throw new StepException($"{PathOf(files)} can't be read");
        (_width, _height, _pixels) = (map.Width, map.Height, map.Pixels().ToArray());
    }

    public static string PathOf(StepFiles files) => Path.Combine(Folder(files), "lunar_surface.jpg");

    public static string Folder(StepFiles files) => Path.Combine(files.Package(Package), "example/moon-landing-sites");

    /// <summary>0 to 255.</summary>
    public float Light(Vector3 direction)
    {
        var place = Place(direction);
        return _pixels[((((int)place.Y * _width) + ((int)place.X % _width)) * 4) + 1];
    }

    /// <summary>One face of the globe.</summary>
    public FacePicture Paint(CubeFace face, int level)
    {
        var size = FacePicture.SizeOf(level);
        var knots = ((size - 1) / Stride) + 1;
        var places = new Vector2[knots * knots];
        Parallel.For(0, knots, row =>
        {
            for (var column = 0; column < knots; column++)
                places[(row * knots) + column] = Place(face.Direction((2f * column / (knots - 1)) - 1, (2f * row / (knots - 1)) - 1));
        });
        return FacePicture.Paint(face, level, (direction, i) =>
        {
            var (row, column) = (i / size, i % size);
            var from = (Math.Min(row / Stride, knots - 2) * knots) + Math.Min(column / Stride, knots - 2);
            var (a, b, c, d) = (places[from], places[from + 1], places[from + knots], places[from + knots + 1]);

            // At the poles and where both ends of the map meet nothing follows from the neighbours.
            var isSmooth = MathF.Abs(a.X - d.X) + MathF.Abs(b.X - c.X) < 8 * Stride;
            var (right, up) = ((column - (from % knots * Stride)) / (float)Stride, (row - (from / knots * Stride)) / (float)Stride);
            return Colour(isSmooth ? Vector2.Lerp(Vector2.Lerp(a, b, right), Vector2.Lerp(c, d, right), up) : Place(direction));
        });
    }

    private Vector3 Colour(Vector2 place)
    {
        var (column, row) = ((int)place.X, (int)place.Y);
        var (right, up) = (place.X - column, place.Y - row);
        var (a, b) = (row * _width, Math.Min(row + 1, _height - 1) * _width);
        var (left, next) = (column < _width ? column : column - _width, column + 1 < _width ? column + 1 : column + 1 - _width);
        return Vector3.Lerp(Vector3.Lerp(Pixel(a + left), Pixel(a + next), right), Vector3.Lerp(Pixel(b + left), Pixel(b + next), right), up);

        Vector3 Pixel(int i) => new(_pixels[i * 4], _pixels[(i * 4) + 1], _pixels[(i * 4) + 2]);
    }

    /// <summary>The pixel of a direction, and how far it is on the way to the next ones.</summary>
    private Vector2 Place(Vector3 direction)
    {
        var x = ((MathF.Atan2(direction.Y, direction.X) / MathF.Tau) + 0.5f) * _width;
        var y = ((MathF.Asin(Math.Clamp(direction.Z, -1, 1)) / MathF.PI) + 0.5f) * _height;
        return new(x < 0.5f ? x + _width - 0.5f : x - 0.5f, Math.Clamp(y - 0.5f, 0, _height - 1));
    }
}
