using System.Numerics;

namespace Ostrel.Content;

/// <summary>A square of light with celestial north on top and east to the left. Places run from -1 to 1; the object's longer axis fills it.</summary>
internal sealed class ObjectPicture(int size, float axisRatio, double angleDegrees)
{
    private readonly Vector3[] _light = new Vector3[size * size];
    private readonly Vector2 _along = new(-(float)Math.Sin(double.DegreesToRadians(angleDegrees)), (float)Math.Cos(double.DegreesToRadians(angleDegrees)));

    public int Size => size;

    /// <summary>A place measured along and across the object.</summary>
    public Vector2 Along(Vector2 place) => new(Vector2.Dot(place, _along), Vector2.Dot(place, new(_along.Y, -_along.X)));

    /// <summary>The same, with 1 as the object's edge in both directions.</summary>
    public Vector2 Own(Vector2 place) => Along(place) / new Vector2(1, axisRatio);

    public void Add(Func<Vector2, Vector3> light)
    {
        for (var i = 0; i < _light.Length; i++)
            _light[i] += light(new((((i % size) + 0.5f) * 2 / size) - 1, (((i / size) + 0.5f) * 2 / size) - 1));
    }

    /// <param name="own">Along and across the object.</param>
    /// <param name="radius">Pixels.</param>
    /// <param name="light">At its middle.</param>
    public void AddStar(Vector2 own, float radius, Vector3 light)
    {
        var place = (own.X * _along) + (own.Y * axisRatio * new Vector2(_along.Y, -_along.X));
        var (x, y) = (((place.X + 1) * size / 2) - 0.5f, ((place.Y + 1) * size / 2) - 0.5f);
        var reach = (int)MathF.Ceiling(radius * 3);
        for (var row = Math.Max((int)y - reach, 0); row <= Math.Min((int)y + reach, size - 1); row++)
            for (var column = Math.Max((int)x - reach, 0); column <= Math.Min((int)x + reach, size - 1); column++)
            {
                var away = new Vector2(column - x, row - y) / radius;
                _light[(row * size) + column] += light * MathF.Exp(-away.LengthSquared());
            }
    }

    /// <summary>The sky multiplies the picture by its own brightest channel, so that its dark parts stay clear: this takes the root first.</summary>
    public byte[] Encode()
    {
        using var picture = new Texture(size, size, PixelFormat.Rgba8);
        var pixels = picture.Pixels();
        for (var i = 0; i < _light.Length; i++)
        {
            // The square has no edge that could be seen.
            var (x, y) = (Math.Abs(((i % size) + 0.5f) * 2 / size - 1), Math.Abs(((i / size) + 0.5f) * 2 / size - 1));
            var light = _light[i] * Math.Clamp((1 - Math.Max(x, y)) * 12, 0, 1);

            // What is too bright turns white instead of flat.
            light = new(Soft(light.X), Soft(light.Y), Soft(light.Z));
            var root = 255 / MathF.Sqrt(Math.Max(Math.Max(light.X, light.Y), Math.Max(light.Z, 1e-6f)));
            for (var channel = 0; channel < 3; channel++)
                pixels[(4 * i) + channel] = (byte)MathF.Round(light[channel] * root);
            pixels[(4 * i) + 3] = 255;
        }

        // Noise hardly gets smaller by a longer search.
        return picture.Encode(PictureFormat.Png, isQuick: true);
    }

    private static float Soft(float light) => 1 - MathF.Exp(-Math.Max(light, 0));
}
