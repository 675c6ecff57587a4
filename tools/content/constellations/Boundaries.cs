using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Ostrel.Content;

/// <summary>Writes the borders of the constellations: for each line a count, its points in hours and degrees of J2000, and the two constellations that it separates.</summary>
/// <remarks>
/// The borders run along the meridians and parallels of 1875. Seen from today's coordinates they are slightly bent, so they get a point for every degree.
/// </remarks>
internal static class Boundaries
{
    private const double StepDegrees = 1;

    // The year 1875 in Julian centuries from J2000.
    private const double Epoch = (2405889.25855 - 2451545) / 36525;

    [Step("constellation-boundaries", Writes = ["catalogs/constellation_boundaries.dat"], Packages = ["d3-celestial"])]
    private static void Make(StepFiles files)
    {
        var text = new StringBuilder();
        using var json = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(files.Package("d3-celestial"), "data", "constellations.borders.json")));
        foreach (var border in json.RootElement.GetProperty("features").EnumerateArray())
        {
            var names = border.GetProperty("ids").GetString()!.Split(',');
            foreach (var line in border.GetProperty("geometry").GetProperty("coordinates").EnumerateArray())
            {
                var points = Refine(line.EnumerateArray().Select(point => (point[0].GetDouble(), point[1].GetDouble())));
                text.Append(CultureInfo.InvariantCulture, $"{points.Count}");
                foreach (var (ra, dec) in points) text.Append(CultureInfo.InvariantCulture, $" {ra / 15:F7} {dec:F6}");
                text.Append(CultureInfo.InvariantCulture, $" {names[0]} {names[1]}\n");
            }
        }
        files.Write("catalogs/constellation_boundaries.dat", Encoding.ASCII.GetBytes(text.ToString()));
    }

    /// <summary>Finds the corners of 1875 again, which lie on whole seconds and minutes, and goes between them in small steps.</summary>
    private static List<(double Ra, double Dec)> Refine(IEnumerable<(double Ra, double Dec)> line)
    {
        var points = new List<(double Ra, double Dec)>();
        (double Ra, double Dec)? before = null;
        foreach (var point in line)
        {
            var exact = Precess(point, back: false);
            var (ra, dec) = (Math.Round(exact.Ra * 240) / 240, Math.Round(exact.Dec * 60) / 60);
            // Between far corners the package has points that only follow a straight line on the map.
            if (Math.Abs(dec - exact.Dec) > 0.0003) continue;
            if (before is { } from) AddSteps(points, from, Math.IEEERemainder(ra - from.Ra, 360), dec - from.Dec);
            else points.Add(Precess((ra, dec), back: true));
            before = (ra, dec);
        }
        return points;
    }

    private static void AddSteps(List<(double Ra, double Dec)> points, (double Ra, double Dec) from, double ra, double dec)
    {
        if (ra != 0 && dec != 0) throw new StepException($"A border runs neither east nor north from {from} by ({ra}, {dec})");
        var steps = (int)Math.Ceiling((Math.Abs(ra) + Math.Abs(dec)) / StepDegrees);
        for (var step = 1; step <= steps; step++) points.Add(Precess((from.Ra + (ra * step / steps), from.Dec + (dec * step / steps)), back: true));
    }

    /// <summary>From J2000 to 1875 or back, in degrees; the angles are those of the IAU of 1976.</summary>
    private static (double Ra, double Dec) Precess((double Ra, double Dec) point, bool back)
    {
        const double T = Epoch;
        var (zeta, z, theta) = (Angle(2306.2181, 0.30188, 0.017998), Angle(2306.2181, 1.09468, 0.018203), Angle(2004.3109, -0.42665, -0.041833));
        if (back) (zeta, z, theta) = (-z, -zeta, -theta);
        var (sinRa, cosRa) = Math.SinCos(double.DegreesToRadians(point.Ra) + zeta);
        var (sinDec, cosDec) = Math.SinCos(double.DegreesToRadians(point.Dec));
        var (sinTheta, cosTheta) = Math.SinCos(theta);
        var ra = Math.Atan2(cosDec * sinRa, (cosTheta * cosDec * cosRa) - (sinTheta * sinDec)) + z;
        var dec = Math.Asin((sinTheta * cosDec * cosRa) + (cosTheta * sinDec));
        return ((double.RadiansToDegrees(ra) + 360) % 360, double.RadiansToDegrees(dec));

        static double Angle(double first, double second, double third) => double.DegreesToRadians(((((third * T) + second) * T) + first) * T / 3600);
    }
}
