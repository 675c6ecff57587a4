using Ostrel.Content;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class DeepSkyTableTests
{
    [Fact]
    public void Numbers_of_all_catalogues_count_and_others_are_refused()
    {
        Assert.Equal(DeepSpaceCatalogCollection.Names, Read(string.Join("; ", DeepSpaceCatalogCollection.Names.Select(static name => name + " 07")))
            .ToJson().Select(static number => number.Value!.ToString() == "7" ? number.Key : ""));
        Assert.Contains("line 2: identifiers is \"Stock 8\"", Assert.Throws<StepException>(() => Read("Stock 8")).Message, StringComparison.Ordinal);
    }

    private static DeepSpaceCatalogCollection Read(string identifiers)
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            return DeepSky.Read(
                Written("table", "name\ttype\tra_deg\tdec_deg\tconstellation\tmajor_arcmin\tminor_arcmin\tangle_deg\tb_mag\tv_mag\tmessier\tcaldwell\t"
                    + "other_ngc\tother_ic\tidentifiers\tcommon_names", "H21\tOCl\t1\t2\tOri" + new string('\t', 10) + identifiers),
                Written("distances", "name\tdistance_ly"), new(Written("ids", "kind\tkey\tid", "constellation\tOri\t1"))).Single().Catalogs;
        }
        finally
        {
            folder.Delete(true);
        }

        string Written(string name, params string[] lines)
        {
            var path = Path.Combine(folder.FullName, name);
            File.WriteAllLines(path, lines);
            return path;
        }
    }
}
