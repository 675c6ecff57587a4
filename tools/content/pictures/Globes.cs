using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints the globes of Sun and planets from their measured colours.</summary>
internal static class Globes
{
    private const int Size = 2048;
    private const string Colours = "tables/globes/colours.tsv";
    private const string BeltColours = "tables/globes/belts.tsv";
    private const string CraterPlaces = "tables/globes/craters.tsv";
    private const string Pictures = "Planets/Main";
    private const string Tables = "tools/content/catalogue/Sheet.cs";

    // A globe that differs more from its measured colours isn't that planet any more.
    private const float LargestDifference = 6;

    /// <summary>The dust of Mars, as bright as white.</summary>
    private static readonly Vector3 Rust = new(1.55f, 0.88f, 0.45f);

    [Step("jupiter", Reads = [Colours, BeltColours], Writes = [Pictures], Code = [Tables])]
    private static void Jupiter(StepFiles files) => Paint(files, "Jupiter", (picture, _) => GasGlobes.Jupiter(picture, new Belts(files.Read(BeltColours), "Jupiter")));

    [Step("saturn", Reads = [Colours, BeltColours], Writes = [Pictures], Code = [Tables])]
    private static void Saturn(StepFiles files) => Paint(files, "Saturn", (picture, _) => GasGlobes.Saturn(picture, new Belts(files.Read(BeltColours), "Saturn")));

    [Step("uranus", Reads = [Colours, BeltColours], Writes = [Pictures], Code = [Tables])]
    private static void Uranus(StepFiles files) => Paint(files, "Uranus", (picture, _) => GasGlobes.Uranus(picture, new Belts(files.Read(BeltColours), "Uranus")));

    [Step("neptune", Reads = [Colours, BeltColours], Writes = [Pictures], Code = [Tables])]
    private static void Neptune(StepFiles files) => Paint(files, "Neptune", (picture, _) => GasGlobes.Neptune(picture, new Belts(files.Read(BeltColours), "Neptune")), 0.6f);

    [Step("venus", Reads = [Colours], Writes = [Pictures], Code = [Tables])]
    private static void Venus(StepFiles files) => Paint(files, "Venus", GasGlobes.Venus, 0.8f);

    [Step("mercury", Reads = [Colours, CraterPlaces], Writes = [Pictures], Code = [Tables])]
    private static void Mercury(StepFiles files) => Paint(files, "Mercury", (picture, cells) => RockGlobes.Mercury(picture, cells, files.Read(CraterPlaces)));

    [Step("mars", Reads = [Colours, CraterPlaces], Writes = [Pictures], Code = [Tables])]
    private static void Mars(StepFiles files) => Paint(files, "Mars", (picture, cells) => RockGlobes.Mars(picture, cells, files.Read(CraterPlaces)), 0.45f, Rust);

    [Step("pluto", Reads = [Colours], Writes = [Pictures], Code = [Tables])]
    private static void Pluto(StepFiles files) => Paint(files, "Pluto", RockGlobes.Pluto, 0.75f);

    [Step("sun", Reads = [Colours], Writes = [Pictures], Code = [Tables])]
    private static void Sun(StepFiles files) => Paint(files, "Sun", RockGlobes.Sun);

    [Step("plain-moon", Writes = [Pictures])]
    private static void PlainMoon(StepFiles files)
    {
        var picture = new GlobePicture(Size);
        RockGlobes.Default(picture);
        LevelFiles.Write(files, $"{Pictures}/Default", picture);
    }

    /// <param name="saturation">Most maps are more colourful than an eye sees the planet.</param>
    private static void Paint(StepFiles files, string name, Action<GlobePicture, CellColours> paint, float saturation = 1, Vector3? tint = null)
    {
        var picture = new GlobePicture(Size);
        var cells = CellColours.Read(files.Read(Colours), name).Calm(saturation, tint ?? Vector3.One);
        paint(picture, cells);
        var difference = picture.Match(cells);
        if (difference > LargestDifference)
            throw new StepException($"a part of {name} is {difference:0.0} of 255 away from its measured colour");
        LevelFiles.Write(files, $"{Pictures}/{name}", picture);
    }
}
