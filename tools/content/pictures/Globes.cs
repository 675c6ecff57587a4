namespace Ostrel.Content;

/// <summary>Paints the globes of planets from their measured colours.</summary>
internal static class Globes
{
    private const int Size = 2048;

    [Step("globes", Reads = ["tables/globes"], Writes = ["Planets/Main"], Code = ["tools/content/catalogue/Sheet.cs"])]
    private static void Paint(StepFiles files)
    {
        var (colours, belts, craters) = (files.Read("tables/globes/colours.tsv"), files.Read("tables/globes/belts.tsv"), files.Read("tables/globes/craters.tsv"));
        Paint("Jupiter", (picture, _) => GasGlobes.Jupiter(picture, new Belts(belts, "Jupiter")));
        Paint("Saturn", (picture, _) => GasGlobes.Saturn(picture, new Belts(belts, "Saturn")));
        Paint("Uranus", (picture, _) => GasGlobes.Uranus(picture, new Belts(belts, "Uranus")));
        Paint("Neptune", (picture, _) => GasGlobes.Neptune(picture, new Belts(belts, "Neptune")));
        Paint("Venus", GasGlobes.Venus);
        Paint("Mercury", (picture, cells) => RockGlobes.Mercury(picture, cells, craters));
        Paint("Mars", (picture, cells) => RockGlobes.Mars(picture, cells, craters));
        Paint("Pluto", RockGlobes.Pluto);
        Paint("Sun", RockGlobes.Sun);

        var plain = new GlobePicture(Size);
        RockGlobes.Default(plain);
        LevelFiles.Write(files, "Planets/Main/Default", plain);

        void Paint(string name, Action<GlobePicture, CellColours> paint)
        {
            var picture = new GlobePicture(Size);
            var cells = CellColours.Read(colours, name);
            paint(picture, cells);
            var difference = picture.Match(cells);
            if (difference > 6)
                Console.WriteLine($"globes: a cell of {name} is {difference:0} of 255 away from its measured colour");
            LevelFiles.Write(files, $"Planets/Main/{name}", picture);
        }
    }
}
