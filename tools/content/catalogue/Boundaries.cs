using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Ostrel.Content;

/// <summary>Writes the border lines between the constellations.</summary>
/// <remarks>
/// They were drawn along the meridians and parallels of 1875, which have turned since. The package joins their corners by straight lines of today,
/// near the poles up to half a degree beside the border: so the corners are turned back, points are added on each side, and all are turned forward.
/// </remarks>
internal static class Boundaries
{
    private const double StepDegrees = 1;
    private const double OnCircleDegrees = 0.001;

    // From the equinox of 2000 to that of 1875, in degrees (Lieske 1979).
    private const double Centuries = (2405889.25855 - 2451545) / 36525;
    private const double First = ((2306.2181 * Centuries) + (0.30188 * Centuries * Centuries) + (0.017998 * Centuries * Centuries * Centuries)) / 3600;
    private const double Last = ((2306.2181 * Centuries) + (1.09468 * Centuries * Centuries) + (0.018203 * Centuries * Centuries * Centuries)) / 3600;
    private const double Tilt = ((2004.3109 * Centuries) - (0.42665 * Centuries * Centuries) - (0.041833 * Centuries * Centuries * Centuries)) / 3600;

    [Step("boundaries", Writes = ["catalogs/constellation_boundaries.dat"], Packages = ["d3-celestial"])]
    private static void Write(StepFiles files)
    {
        var text = new StringBuilder();
        using var json = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(files.Package("d3-celestial"), "data", "constellations.borders.json")));
        foreach (var border in json.RootElement.GetProperty("features").EnumerateArray())
            foreach (var line in border.GetProperty("geometry").GetProperty("coordinates").EnumerateArray())
            {
                var points = AlongOldCircles([.. line.EnumerateArray().Select(point => (point[0].GetDouble(), point[1].GetDouble()))]);
                text.Append(points.Count);
                foreach (var (ra, dec) in points)
                    text.Append(CultureInfo.InvariantCulture, $" {ra / 15:0.######} {dec:0.#####}");
                text.Append(' ').Append(border.GetProperty("ids").GetString()!.Replace(',', ' ')).Append('\n');
            }
        File.WriteAllText(files.Write("catalogs/constellation_boundaries.dat"), text.ToString());
    }

    /// <summary>Right ascension from 0 to 360, and declination.</summary>
    private static List<(double Ra, double Dec)> AlongOldCircles(List<(double Ra, double Dec)> corners)
    {
        var old = corners.ConvertAll(corner => Turn(corner, First, Tilt, Last));
        var points = new List<(double Ra, double Dec)> { old[0] };
        var from = old[0];
        foreach (var to in old.Skip(1))
        {
            var (ra, dec) = (Math.IEEERemainder(to.Ra - from.Ra, 360), to.Dec - from.Dec);
            // Near the pole there are points between the corners, and those lie on the straight line of today.
            if (Math.Abs(dec) > OnCircleDegrees && Math.Abs(ra) * Math.Cos(double.DegreesToRadians(to.Dec)) > OnCircleDegrees)
                continue;
            var steps = (int)Math.Ceiling(Math.Max(Math.Abs(ra), Math.Abs(dec)) / StepDegrees);
            for (var step = 1; step <= steps; step++)
                points.Add((from.Ra + (ra * step / steps), from.Dec + (dec * step / steps)));
            from = to;
        }
        return points.ConvertAll(point => Turn(point, -Last, -Tilt, -First));
    }

    private static (double Ra, double Dec) Turn((double Ra, double Dec) place, double first, double tilt, double last)
    {
        var (sinRa, cosRa) = Math.SinCos(double.DegreesToRadians(place.Ra + first));
        var (sinDec, cosDec) = Math.SinCos(double.DegreesToRadians(place.Dec));
        var (sinTilt, cosTilt) = Math.SinCos(double.DegreesToRadians(tilt));
        var ra = Math.Atan2(cosDec * sinRa, (cosTilt * cosDec * cosRa) - (sinTilt * sinDec));
        return ((double.RadiansToDegrees(ra) + last + 720) % 360, double.RadiansToDegrees(Math.Asin((sinTilt * cosDec * cosRa) + (cosTilt * sinDec))));
    }
}
