using System.Runtime.InteropServices;

namespace Ostrel.NoctovaPro.ObservingCondition;

/// <summary>Estimates from the people who live around a place how much of its sky their lights hide.</summary>
/// <remarks>Good to half a magnitude, measured overhead. Places with fewer than 15,000 people aren't counted.</remarks>
public static class LightPollution
{
    private const double FarthestKm = 300, KmPerDegree = 111.195;

    // Natural darkness, magnitudes per square arc second.
    private const double DarkestSky = 22;

    private static readonly (double Magnitude, double Value)[] _scale =
    [
        (22, 0), (21.75, 0.0625), (21.6, 0.1875), (21.3, 0.3125), (20.3, 0.4375),
        (19.25, 0.5625), (18.5, 0.6875), (18, 0.8125), (17.5, 0.9375), (17.25, 1),
    ];

    private static readonly Lazy<Light[]> _lights = new(Read);

    /// <summary>0 in the wilds to 1 in the middle of a large city; null without the list of places.</summary>
    public static double? At(Location place) => SkyBrightness(place) is { } magnitude ? Value(magnitude) : null;

    /// <summary>Of the sky overhead, magnitudes per square arc second.</summary>
    public static double? SkyBrightness(Location place)
    {
        var lights = _lights.Value;
        if (lights.Length == 0)
            return null;
        var (reach, sum) = (FarthestKm / KmPerDegree, 0.0);
        var (sinLatitude, cosLatitude) = Math.SinCos(double.DegreesToRadians(place.Latitude));
        for (var i = FirstFrom(lights, place.Latitude - reach); i < lights.Length && lights[i].Latitude <= place.Latitude + reach; i++)
        {
            ref readonly var light = ref lights[i];
            var (sin, cos) = Math.SinCos(double.DegreesToRadians(light.Latitude));
            var across = Math.Cos(double.DegreesToRadians(light.Longitude - place.Longitude));
            var squared = SquaredKm((sinLatitude * sin) + (cosLatitude * cos * across));
            if (squared > FarthestKm * FarthestKm)
                continue;
            // A city is no point: its lights spread the more, the larger it is.
            var radius = 9 * Math.Pow(light.People / 1e6, 0.2);
            sum += 0.0025 * light.People / Math.Pow(squared + (radius * radius), 1.25);
        }

        return DarkestSky - (2.5 * Math.Log10(1 + sum));
    }

    public static double Value(double magnitude)
    {
        if (magnitude >= _scale[0].Magnitude)
            return 0;
        for (var i = 1; i < _scale.Length; i++)
        {
            var (dark, bright) = (_scale[i - 1], _scale[i]);
            if (magnitude >= bright.Magnitude)
                return bright.Value + ((magnitude - bright.Magnitude) / (dark.Magnitude - bright.Magnitude) * (dark.Value - bright.Value));
        }

        return 1;
    }

    // The cosine of a small angle leaves its square exact enough: 0.01 km.
    private static double SquaredKm(double cosine)
    {
        var chord = 2 * Math.Max(0, 1 - cosine);
        const double EarthRadiusKm = 6371;
        return chord * EarthRadiusKm * EarthRadiusKm;
    }

    private static int FirstFrom(Light[] lights, double latitude)
    {
        var (low, high) = (0, lights.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (lights[middle].Latitude < latitude)
                low = middle + 1;
            else
                high = middle;
        }

        return low;
    }

    private static Light[] Read() => Folders.Locate("catalogs/lights.bin") is { } file && Utils.ReadAllBytesSafe(file) is { } bytes
        ? MemoryMarshal.Cast<byte, Light>(bytes.AsSpan(0, bytes.Length / 12 * 12)).ToArray() : [];

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Light
    {
        public readonly float Latitude;
        public readonly float Longitude;
        public readonly int People;
    }
}
