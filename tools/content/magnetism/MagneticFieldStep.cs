/*
 * Turns the package's JSON model into plain text: the epoch on the first line, then degree, order
 * and four coefficients for each harmonic.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Ostrel.Content;

/// <summary>The weights of the Earth's magnetic field, one harmonic a line.</summary>
internal static class MagneticFieldStep
{
    [Step("magnetic-field", Writes = ["catalogs/magnetic_field.txt"], Packages = ["geomagnetism"])]
    private static void Make(StepFiles files)
    {
        var model = JsonNode.Parse(File.ReadAllText(Path.Combine(files.Package("geomagnetism"), "data", "wmm-2025.json")))!;
        var lines = new List<string> { model["epoch"]!.ToString() };
        for (var n = 1; n <= (int)model["n_max"]!; n++)
            for (var m = 0; m <= n; m++)
            {
                // The lists are triangles laid flat: n = 2, m = 1 is entry 4. Entry 0 belongs to n
                // = 0 and is skipped.
                var i = (n * (n + 1) / 2) + m;
                // This order is the order of the columns.
                string[] lists = ["main_field_coeff_g", "main_field_coeff_h", "secular_var_coeff_g", "secular_var_coeff_h"];
                lines.Add($"{n} {m} {string.Join(' ', lists.Select(list => ((double)model[list]![i]!).ToString(CultureInfo.InvariantCulture)))}");
            }

        File.WriteAllLines(files.Write("catalogs/magnetic_field.txt"), lines);
    }
}
