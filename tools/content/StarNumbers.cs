namespace Ostrel.Content;

/// <summary>Stars that have a letter are called by that. Atlases also number them.</summary>
internal static class StarNumbers
{
    [Step("star-numbers", Reads = ["tables/stars.tsv"], Writes = ["catalogs/star_numbers.txt"])]
    private static void Write(StepFiles files) => File.WriteAllLines(files.Write("catalogs/star_numbers.txt"),
        from star in new Sheet(files.Read("tables/stars.tsv")).Rows()
        where star.Text("bayer") != null && star.Text("flamsteed") != null
        let number = star["flamsteed"]
        select $"{star["star"]} {(number.Contains(' ', StringComparison.Ordinal) ? number : $"{number} {star["constellation"]}")}");
}
