using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Elements of small bodies and comets, completed to all thirteen.</summary>
internal static class SmallBodies
{
    /// <summary>What observatories write where there is no such number.</summary>
    private const double Endless = 9.99E99;
    private const double DegreesADay = 0.985608;

    /// <summary>Absolute magnitude: no telescope shows it, wherever it stands.</summary>
    private const double Lost = 25;

    /// <summary>Radius in km and albedo of those that have been measured.</summary>
    private static readonly Dictionary<string, (double Radius, double Albedo)> _measured = new()
    {
        ["Ceres"] = (469.7, 0.09),
        ["Pallas"] = (255.5, 0.155),
        ["Juno"] = (123.3, 0.214),
        ["Vesta"] = (262.7, 0.423),
        ["Hygiea"] = (216.5, 0.072),
        ["Eris"] = (1163, 0.96),
        ["Haumea"] = (798, 0.66),
        ["Makemake"] = (715, 0.82),
        ["Quaoar"] = (545, 0.12),
        ["Sedna"] = (498, 0.32),
        ["Orcus"] = (458, 0.23),
        ["Gonggong"] = (615, 0.14),
    };

    public static IEnumerable<Ostrel.Sky.Data.SkyObject> Read(string table)
    {
        foreach (var row in new Sheet(table).Rows())
        {
            var (number, name, h) = (row.NeededWhole("number"), row["name"], row.NeededNumber("h_mag"));
            var (a, e, epoch, anomaly) = (row.NeededNumber("semi_major_axis_au"), row.NeededNumber("eccentricity"),
                row.NeededNumber("epoch_jd_tt"), row.NeededNumber("mean_anomaly_deg"));
            var n = DegreesADay / Math.Pow(a, 1.5);
            var passage = epoch - ((anomaly > 180 ? anomaly - 360 : anomaly) / n);
            var elements = new Ephemeris(epoch, e, a * (1 - e), row.NeededNumber("inclination_deg"),
                row.NeededNumber("ascending_node_deg"), row.NeededNumber("argument_of_perihelion_deg"),
                passage, n, anomaly, TrueAnomaly(anomaly, e), a, a * (1 + e), 360 / n);
            (double? radius, double? albedo) = _measured.TryGetValue(name, out var measured) ? measured : (default(double?), default(double?));
            if (row["kind"] == "dwarf planet")
                yield return new Ostrel.Sky.Data.Dwarf
                {
                    Id = number,
                    Name = name,
                    L10nTag = name,
                    Radius = radius ?? throw new StepException($"tables/small-bodies.tsv: {name} is a dwarf planet without a measured size"),
                    Albedo = albedo!.Value,
                    AbsoluteMagnitude = h,
                    Ephemeris = elements
                };
            else
                yield return new Ostrel.Sky.Data.Asteroid
                {
                    Id = number,
                    Name = name,
                    L10nTag = name,
                    Radius = radius,
                    Albedo = albedo,
                    AbsoluteMagnitude = h,
                    Ephemeris = elements
                };
        }
    }

    public static IEnumerable<Ostrel.Sky.Data.Comet> ReadComets(string table, Ids ids)
    {
        foreach (var row in new Sheet(table).Rows())
        {
            var (q, e, passage) = (row.NeededNumber("perihelion_distance_au"), row.NeededNumber("eccentricity"), row.NeededNumber("perihelion_jd_tt"));
            var epoch = row.Number("epoch_jd_tt") ?? passage;
            var a = e == 1 ? Endless : q / (1 - e);
            // For a parabola the mean motion stands for the speed along it.
            var n = e == 1 ? 1.04539 / Math.Pow(q, 1.5) : DegreesADay / Math.Pow(Math.Abs(a), 1.5);
            var anomaly = (epoch - passage) * n;
            if (e < 1)
                anomaly = ((anomaly % 360) + 360) % 360;
            yield return new()
            {
                Id = ids.Of("comet", row["name"]),
                Name = row["name"],
                L10nTag = SkyCatalogue.Tag(row["name"]),
                // "0034D" is lost: it is brought back by its old elements, and nobody finds it there.
                AbsoluteMagnitude = row["designation_type"].EndsWith('D') ? Lost : row.Number("h_mag"),
                Slope = row.Number("magnitude_slope"),
                Ephemeris = new Ephemeris(epoch, e, q, row.NeededNumber("inclination_deg"),
                    row.NeededNumber("ascending_node_deg"), row.NeededNumber("argument_of_perihelion_deg"),
                    passage, n, anomaly, e < 1 ? TrueAnomaly(anomaly, e) : Open(anomaly, e), a, e < 1 ? a * (1 + e) : Endless, e < 1 ? 360 / n : Endless),
            };
        }
    }

    private static double TrueAnomaly(double meanDegrees, double e)
    {
        var mean = double.DegreesToRadians(meanDegrees);
        var eccentric = e > 0.8 ? Math.PI : mean;
        for (var i = 0; i < 50; i++)
            eccentric -= (eccentric - (e * Math.Sin(eccentric)) - mean) / (1 - (e * Math.Cos(eccentric)));
        return (double.RadiansToDegrees(2 * Math.Atan2(Math.Sqrt(1 + e) * Math.Sin(eccentric / 2), Math.Sqrt(1 - e) * Math.Cos(eccentric / 2))) + 360) % 360;
    }

    // Parabola and hyperbola.
    private static double Open(double meanDegrees, double e)
    {
        var mean = double.DegreesToRadians(meanDegrees);
        if (e == 1)
        {
            var w = Math.Cbrt(mean + Math.Sqrt((mean * mean) + 1));
            return double.RadiansToDegrees(2 * Math.Atan(w - (1 / w)));
        }
        var h = Math.Asinh(mean / e);
        for (var i = 0; i < 50; i++)
            h -= ((e * Math.Sinh(h)) - h - mean) / ((e * Math.Cosh(h)) - 1);
        return double.RadiansToDegrees(2 * Math.Atan(Math.Sqrt((e + 1) / (e - 1)) * Math.Tanh(h / 2)));
    }
}
