using System.Globalization;
using System.Text;

namespace Ostrel.Content;

/// <summary>
/// Writes the figures that don't change, of bodies and of the best known satellites,
/// in each language's numbers and units, and adds the descriptions.
/// </summary>
internal static class BodyFigures
{
    private const double LbPerKg = 2.20462, MilesPerKm = 0.621371, FeetPerMetre = 3.28084;
    private const double GravitationalConstant = 6.6743e-11;
    private const double DaysInJulianYear = 365.25;

    // From here on a number is told by its power of ten.
    private const double LongestNumber = 1e10;

    /// <summary>Folder of the descriptions on the cards: "de.strings". A language without them shows the English ones.</summary>
    private const string Descriptions = "descriptions";

    [Step("info", Writes = ["Localization/de_info.strings", "Localization/en_info.strings",
        "Localization/es_info.strings", "Localization/fr_info.strings", "Localization/it_info.strings",
            "Localization/ja_info.strings", "Localization/ko_info.strings",
            "Localization/nl_info.strings", "Localization/pt_info.strings", "Localization/ru_info.strings",
            "Localization/zh_info.strings", "Localization/zh_CN_info.strings"],
        Reads = ["tables/body-figures.tsv", "tables/figure-words.tsv", "tables/planets.tsv", "tables/satellite-figures.tsv", Descriptions])]
    private static void Write(StepFiles files)
    {
        var bodies = new Sheet(files.Read("tables/body-figures.tsv")).Rows().ToList();
        var satellites = new Sheet(files.Read("tables/satellite-figures.tsv")).Rows().ToList();
        var words = new Sheet(files.Read("tables/figure-words.tsv")).Rows().ToList();
        var planets = new Sheet(files.Read("tables/planets.tsv")).Rows().ToDictionary(row => row["name"]);

        foreach (var (file, column) in Names.Languages)
        {
            var texts = new SortedDictionary<string, string>(StringComparer.Ordinal);
            var writer = new Writer(texts, words.ToDictionary(row => row["key"], row => row[column]), CultureInfo.GetCultureInfo(column.Replace('_', '-')));
            foreach (var body in bodies)
                writer.WriteBody(body, planets[body["tag"]]);
            foreach (var satellite in satellites)
                writer.WriteSatellite(satellite);
            foreach (var (key, text) in DescriptionsOf(file) ?? DescriptionsOf("en") ?? [])
                texts.Add(key, text);

            var output = new StringBuilder();
            foreach (var (key, text) in texts)
                output.Append($"\"{key}\" = \"{StringHelper.GetSecureString(text)}\";\n");
            File.WriteAllText(files.Write($"Localization/{file}_info.strings"), output.ToString());
        }
    }

    private static StringList? DescriptionsOf(string language) =>
        Places.Find($"{Descriptions}/{language}.strings") is { } path ? StringList.Read(File.ReadAllText(path)) : null;

    private sealed class Writer(SortedDictionary<string, string> texts, Dictionary<string, string> words, CultureInfo culture)
    {
        public void WriteBody(Sheet.Row body, Sheet.Row planet)
        {
            var tag = body["tag"];
            var radius = planet.NeededNumber("radius_km");
            var (surface, volume) = (4 * Math.PI * radius * radius, 4 / 3.0 * Math.PI * Math.Pow(radius, 3));
            var mass = body.NeededNumber("mass_kg");
            var gravity = body.Number("gravity_m_s2") ?? GravitationalConstant * mass / Math.Pow(radius * 1000, 2);

            Add("RADIUS", radius, "km", MilesPerKm, "mi", digits: 5);
            Add("SURFACE", surface, "km2", MilesPerKm * MilesPerKm, "mi2", digits: 4);
            Add("VOLUME", volume, "km3", Math.Pow(MilesPerKm, 3), "mi3", digits: 4);
            Add("MASS", mass, "kg", LbPerKg, "lb", digits: 4);
            Add("DENSITY", mass / volume / 1e9, "density", LbPerKg / Math.Pow(FeetPerMetre, 3), "density_imperial", digits: 3);
            Add("GRAVITY", gravity, "gravity", FeetPerMetre, "gravity_imperial", digits: 3);
            if (body.Number("day_h") is { } hours)
                Text("LDAY", hours < 100 ? Unit("hours", hours, 4) : Unit("days", hours / 24, 3));
            if (body.Number("year_d") is { } days)
                Text("LYEAR", days < 1000 ? Unit("days", days, 4) : Unit("years", days / DaysInJulianYear, 4));
            if (words.TryGetValue(body["moons"], out var many))
                Text("SATELLITES", many);
            else if (body.Number("moons") is { } moons)
                Text("SATELLITES", Number(moons, 6));
            foreach (var (column, key) in (ReadOnlySpan<(string, string)>)[("temperature", "TEMPERATURE_AVG"),
                ("highest", "TEMPERATURE_HIGH"), ("lowest", "TEMPERATURE_LOW")])
                if (body.Number(column) is { } celsius)
                {
                    Text(key + "_C", Unit("celsius", celsius, 4));
                    Text(key + "_F", Unit("fahrenheit", Math.Round((celsius * 1.8) + 32), 4));
                }
            if (body.Number("orbit_km") is { } orbit)
                WriteOrbit(orbit);

            if (tag is not ("Sun" or "Moon") && planet["parent"] != "0")
                return;
            if (tag != "Earth")
                Text("RADIUS_RELATIVE", Unit("times", radius / 6371, 3));
            if (tag == "Sun")
            {
                Text("MASS_RELATIVE", Unit("times", mass / 5.9722e24, 4));
                Text("SPECTRAL", "G2 V");
                Text("LUMINOSITY", Unit("watts", 3.828e26, 4));
                Text("AGE", words["SunAge"]);
            }

            void Text(string key, string text) => texts.Add($"{key}_TAG_VALUE_{tag}", text);

            void Add(string key, double value, string unit, double imperial, string imperialUnit, int digits)
            {
                Text(key, Unit(unit, value, digits));
                Text(key + "_IMP", Unit(imperialUnit, value * imperial, digits));
            }

            void WriteOrbit(double km)
            {
                if (tag == "Moon")
                    Add("AVG_DISTANCE_FROM_EARTH", km, "km", MilesPerKm, "mi", digits: 4);
                if (tag == "Moon" || planet["parent"] == "0" || tag == "Pluto")
                    Add("ORBIT", km, "km", MilesPerKm, "mi", digits: 4);
                else
                    // Cards ask for it in one way only, whatever units the user has chosen.
                    Text("AVERAGE_DISTANCE_FROM_PARENT", Unit("km", km, 4) + (culture.Name == "en" ? " / " + Unit("mi", km * MilesPerKm, 4) : ""));
                if (planet["parent"] == "0" && tag != "Earth")
                    Text("ORBIT_RELATIVE", Unit("times", km / 149598000, 3));
            }
        }

        public void WriteSatellite(Sheet.Row satellite)
        {
            var tag = satellite["tag"];
            var launched = DateTime.Parse(satellite["launched"], CultureInfo.InvariantCulture);
            Text("MISSION_LAUNCH_DATE", launched.ToString(DatePattern(), culture));
            Text("MISSION_OBJECTIVE", words[tag]);
            foreach (var (system, length, weight, lengthUnit, weightUnit) in (ReadOnlySpan<(string, double, double, string, string)>)
                [("METRIC", 1, 1, "m", "kg"), ("IMPERIAL", FeetPerMetre, LbPerKg, "ft", "lb")])
            {
                var sides = new[] { "length_m", "width_m" }.Select(side => Number(satellite.Number(side)!.Value * length, 3));
                Text("MISSION_SIZE_" + system, words[lengthUnit].Replace("{0}", string.Join(" × ", sides), StringComparison.Ordinal));
                Text("MISSION_MASS_" + system, Unit(weightUnit, satellite.NeededNumber("mass_kg") * weight, 3));
            }

            void Text(string key, string text) => texts.Add($"{key}_TAG_VALUE_{tag}", text);
        }

        /// <summary>Without the day of the week.</summary>
        private string DatePattern() => culture.Name == "en" ? "MMMM d, yyyy"
            : culture.DateTimeFormat.LongDatePattern.Replace("dddd, ", "").Replace("dddd ", "").Replace(", dddd", "").Replace(" dddd", "").Replace("dddd", "");

        private string Unit(string unit, double value, int digits) => words[unit].Replace("{0}", Number(value, digits), StringComparison.Ordinal);

        /// <summary>Rounded to some digits, since no published figure is known any better.</summary>
        private string Number(double value, int digits)
        {
            var power = (int)Math.Floor(Math.Log10(Math.Abs(value)));
            if (Math.Abs(value) >= LongestNumber)
                return (value / Math.Pow(10, power)).ToString("0.00", culture) + " × 10" + Utils.ConvertToSuperscript(power, usePlusSign: false);
            var step = Math.Pow(10, power + 1 - digits);
            var rounded = step >= 1 ? Math.Round(value / step) * step : Math.Round(value, Math.Min(-(power + 1 - digits), 15));
            // Narrow blanks between the thousands are in few fonts.
            return rounded.ToString("#,0.####", culture).Replace('\u202F', '\u00A0')
                .Replace(culture.NumberFormat.NegativeSign, FormatUtils.Minus, StringComparison.Ordinal);
        }
    }
}
