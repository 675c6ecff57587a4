using System.Globalization;
using System.Text;
using Ostrel.Sky.Atlas;

namespace Ostrel.Content;

/// <summary>Makes the atlases of named features: first a table as gazetteers have it, then the files that the program reads.</summary>
internal static class AtlasFiles
{
    private const string Table = "tables/surface-features.tsv";
    private const int SmallestKm = 20;

    private static readonly string[] _bodies = ["Moon", "Mars", "Venus"];

    /// <summary>The international names of all kinds, one and many, with their codes.</summary>
    private static readonly Dictionary<string, (string Names, string Code)> _kinds = new()
    {
        ["bay"] = ("Sinus, sinūs", "SI"),
        ["broken terrain"] = ("Chaos, chaoses", "CH"),
        ["caldera"] = ("Patera, paterae", "PE"),
        ["canyon"] = ("Chasma, chasmata", "CM"),
        ["cape"] = ("Promontorium, promontoria", "PR"),
        ["corona"] = ("Corona, coronae", "CR"),
        ["crater"] = ("Crater, craters", "AA"),
        ["crater chain"] = ("Catena, catenae", "CA"),
        ["dome"] = ("Tholus, tholi", "TH"),
        ["dunes"] = ("Unda, undae", "UN"),
        ["grooves"] = ("Sulcus, sulci", "SU"),
        ["highland"] = ("Terra, terrae", "TA"),
        ["hills"] = ("Collis, colles", "CO"),
        ["hollow"] = ("Cavus, cavi", "CB"),
        ["lake"] = ("Lacus, lacūs", "LC"),
        ["landslide"] = ("Labes, labes", "LA"),
        ["lava flow"] = ("Fluctus, fluctūs", "FL"),
        ["line"] = ("Linea, lineae", "LI"),
        ["marsh"] = ("Palus, paludes", "PA"),
        ["mesa"] = ("Mensa, mensae", "MN"),
        ["mountain"] = ("Mons, montes", "MO"),
        ["ocean"] = ("Oceanus, oceani", "OC"),
        ["pancake dome"] = ("Farrum, farra", "FR"),
        ["plain"] = ("Planitia, planitiae", "PL"),
        ["plateau"] = ("Planum, plana", "PM"),
        ["plateau tongue"] = ("Lingula, lingulae", "LN"),
        ["region"] = ("Regio, regiones", "RE"),
        ["ridge"] = ("Dorsum, dorsa", "DO"),
        ["rille"] = ("Rima, rimae", "RI"),
        ["scarp"] = ("Rupes, rupēs", "RU"),
        ["sea"] = ("Mare, maria", "ME"),
        ["tessera"] = ("Tessera, tesserae", "TE"),
        ["trough"] = ("Fossa, fossae", "FO"),
        ["valley"] = ("Vallis, valles", "VA"),
        ["valley maze"] = ("Labyrinthus, labyrinthi", "LB"),
    };

    [Step("atlas", Reads = [Table], Writes = ["Atlas"], Code = ["sky/data/atlas"])]
    private static void Make(StepFiles files)
    {
        var rows = new Sheet(files.Read(Table)).Rows().ToLookup(static row => row["body"]);
        foreach (var body in _bodies)
        {
            var table = new StringBuilder().Append(CultureInfo.InvariantCulture, $"{SmallestKm}\n");
            foreach (var row in rows[body])
            {
                var (names, code) = row.One("kind", _kinds);
                table.Append(CultureInfo.InvariantCulture, $"\"{row["name"]}\",{row["diameter_km"]},{row["latitude_deg"]},{row["longitude_east_deg"]},")
                    .Append(CultureInfo.InvariantCulture, $"\"{names}\",{code},\"Approved\",\"\",\"\",\n");
            }
            var (features, categories) = LocationConverter.ReadDataText(table.ToString());
            var name = $"Atlas/{body.ToLowerInvariant()}";
            LocationConverter.WriteFeaturesBinary(files.Write(name + "_features.bin"), features);
            LocationConverter.WriteCategoriesBinary(files.Write(name + "_categories.bin"), categories);
        }
    }
}
