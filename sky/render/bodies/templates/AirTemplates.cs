using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What moves or glows in the air of planets.</summary>
internal static class AirTemplates
{
    private const string Clouds = "Clouds";
    private const int CloudsQueue = 2010;

    // Only Venus wears clouds as a layer of their own.
    private static readonly IReadOnlyDictionary<string, LodMaterialTextureLoadParams> _cloudsParams = new Dictionary<string, LodMaterialTextureLoadParams>
    {
        [Clouds] = new() { CustomFullName = "Planets/Clouds", SourceType = ResourceSourceType.EngineResource },
    };

    [Resource("Templates/Solar/Surface/HaloSurface")]
    private static void Halo(SceneObject root) => root.Add<TintedHaloSurface>();

    [Resource("Templates/Solar/Surface/BumpCloudsSurface")]
    private static void BumpClouds(SceneObject root)
    {
        var surface = GlobeTemplates.Ground<CloudsSurface>(root, "body+CLOUDS");
        surface.Queue = CloudsQueue;
        root.Get<LodResourceLoaderObject>()!.MaterialTextureNameParams = static _ => _cloudsParams;
    }

    /// <summary>Streaks that the wind has drawn along the equator and bent back towards the poles. The left edge goes on at the right one.</summary>
    [Resource("Planets/Clouds")]
    private static Texture CloudsPicture()
    {
        const int Width = 256, Height = 128;
        var texture = new Texture(Width, Height, PixelFormat.R8, mips: true) { Filter = Filter.Trilinear, Wrap = Wrap.Repeat };
        var pixels = texture.Pixels();
        for (var y = 0; y < Height; y++)
        {
            var latitude = Math.Abs(((y + 0.5f) / Height) - 0.5f) * 2;
            for (var x = 0; x < Width; x++)
            {
                var u = ((x + 0.5f) / Width) + (latitude * latitude * 0.22f);
                float sum = 0, share = 0.5f;
                for (var octave = 0; octave < 4; octave++, share /= 2)
                    sum += share * Noise(u, (float)y / Height, 5 << octave, 9 << octave, octave);
                pixels[(y * Width) + x] = (byte)(255 * Math.Clamp((sum - 0.38f) * 2.6f, 0, 1) * (1 - (latitude * latitude * latitude)));
            }
        }
        texture.Upload();
        return texture;
    }

    /// <summary>Smooth chance, 0 to 1, that repeats after one turn.</summary>
    private static float Noise(float u, float v, int around, int up, int seed)
    {
        var (x, y) = (u * around, v * up);
        var (left, low) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (s, t) = (Ease(x - left), Ease(y - low));
        return float.Lerp(float.Lerp(At(left, low), At(left + 1, low), s), float.Lerp(At(left, low + 1), At(left + 1, low + 1), s), t);

        static float Ease(float t) => t * t * (3 - (2 * t));
        float At(int column, int row)
        {
            var hash = unchecked(((uint)(column % around) * 374761393u) + ((uint)row * 668265263u) + ((uint)seed * 2246822519u));
            hash = unchecked((hash ^ (hash >> 13)) * 1274126177u);
            return ((hash ^ (hash >> 16)) & 0xffff) / 65535f;
        }
    }
}
