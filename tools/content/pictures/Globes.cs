/*
 * Runs one step for each globe, a short method that picks the painter, the tone and, for some, a
 * fine ground. The belted planets go through PaintBelts, which opens the belt table and hands on
 * to Paint. The others call Paint directly, except PlainMoon, which has no measured colours and is
 * written as painted. Paint does the shared work in a fixed order: paint, match to the measured
 * cells, check, write the levels, then the fine ground.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints the globes of Sun and planets from their measured colours.</summary>
internal static class Globes
{
    /// <summary>
    /// A power of two, so that LevelFiles can halve it down to 1 without dropping a row or column.
    /// With its five files the smallest starts at 2048 / 16 = 128 pixels.
    /// </summary>
    private const int Size = 2048;
    /// <summary>
    /// A step lists in Reads each table it opens: this one for Paint, the belts for PaintBelts, the
    /// craters for Mercury and Mars.
    /// </summary>
    private const string Colours = "tables/globes/colours.tsv";
    private const string BeltColours = "tables/globes/belts.tsv";
    private const string CraterPlaces = "tables/globes/craters.tsv";
    private const string Pictures = "Planets/Main";
    /// <summary>
    /// Listed in Writes by the steps that pass a FineGround, as Tiles is in their Code.
    /// </summary>
    private const string Archives = "Storage";
    private const string Tables = "tools/content/catalogue/Sheet.cs";
    private const string Tiles = "tools/content/tiles";

    // A globe that differs more from its measured colours isn't that planet any more.
    private const float LargestDifference = 6;

    /// <summary>The maps make the ammonia clouds of Jupiter blue. The dust of Mars is as bright as white.</summary>
    private static readonly Tone _cream = new(0.22f, new(1.5f, 0.93f, 0.42f)), _rust = new(0.45f, new(1.55f, 0.88f, 0.45f)),
        _pale = new(0.8f, Vector3.One), _paler = new(0.75f, Vector3.One);

    [Step("jupiter", Reads = [Colours, BeltColours], Writes = [Pictures, Archives], Code = [Tables, Tiles])]
    private static void Jupiter(StepFiles files) => PaintBelts(files, "Jupiter", GasGlobes.Jupiter, _cream,
        new FineGround(114, 0.05f, 0.04f, Clouds: true));

    [Step("saturn", Reads = [Colours, BeltColours], Writes = [Pictures], Code = [Tables])]
    private static void Saturn(StepFiles files) => PaintBelts(files, "Saturn", GasGlobes.Saturn, Tone.Plain);

    [Step("uranus", Reads = [Colours, BeltColours], Writes = [Pictures], Code = [Tables])]
    private static void Uranus(StepFiles files) => PaintBelts(files, "Uranus", GasGlobes.Uranus, Tone.Plain);

    [Step("neptune", Reads = [Colours, BeltColours], Writes = [Pictures], Code = [Tables])]
    private static void Neptune(StepFiles files) => PaintBelts(files, "Neptune", GasGlobes.Neptune, Tone.Plain);

    [Step("venus", Reads = [Colours], Writes = [Pictures], Code = [Tables])]
    private static void Venus(StepFiles files) => Paint(files, "Venus", GasGlobes.Venus, _pale);

    [Step("mercury", Reads = [Colours, CraterPlaces], Writes = [Pictures, Archives], Code = [Tables, Tiles])]
    private static void Mercury(StepFiles files) =>
        Paint(files, "Mercury", (picture, cells) => RockGlobes.Mercury(picture, cells, files.Read(CraterPlaces)), Tone.Plain,
            new FineGround(166, 0.08f, 0.05f, Craters: 90_000));

    [Step("mars", Reads = [Colours, CraterPlaces], Writes = [Pictures, Archives], Code = [Tables, Tiles])]
    private static void Mars(StepFiles files) => Paint(files, "Mars", (picture, cells) => RockGlobes.Mars(picture, cells, files.Read(CraterPlaces)), _rust,
        new FineGround(176, 0.09f, 0.05f, Craters: 70_000, Share: RockGlobes.OldGroundOfMars), deepest: 4);

    [Step("pluto", Reads = [Colours], Writes = [Pictures, Archives], Code = [Tables, Tiles])]
    private static void Pluto(StepFiles files) => Paint(files, "Pluto", RockGlobes.Pluto, _paler,
        new FineGround(186, 0.06f, 0.06f, Craters: 30_000, Share: RockGlobes.OldGroundOfPluto));

    [Step("sun", Reads = [Colours], Writes = [Pictures], Code = [Tables])]
    private static void Sun(StepFiles files) => Paint(files, "Sun", RockGlobes.Sun, Tone.Plain);

    [Step("plain-moon", Writes = [Pictures])]
    private static void PlainMoon(StepFiles files)
    {
        var picture = new GlobePicture(Size);
        RockGlobes.Default(picture);
        LevelFiles.Write(files, $"{Pictures}/Default", picture);
    }

    /// <summary>
    /// The tone goes into the belts and, through Paint, into the cells as well. With only one of
    /// them toned, Match would have to pull the painted colours over to the other.
    /// </summary>
    private static void PaintBelts(StepFiles files, string name, Action<GlobePicture, Belts> paint, Tone tone, FineGround? fine = null) =>
        Paint(files, name, (picture, _) => paint(picture, new Belts(files.Read(BeltColours), name, tone)), tone, fine);

    private static void Paint(StepFiles files, string name, Action<GlobePicture, CellColours> paint, Tone tone, FineGround? fine = null, int deepest = 3)
    {
        var picture = new GlobePicture(Size);
        var cells = CellColours.Read(files.Read(Colours), name).In(tone);
        paint(picture, cells);
        var difference = picture.Match(cells);
        // Checked before anything is written, so a globe that fails leaves no pictures from this
        // run.
        if (difference > LargestDifference)
            throw new StepException($"a part of {name} is {difference:0.0} of 255 away from its measured colour");
        LevelFiles.Write(files, $"{Pictures}/{name}", picture);
        // Comes after Match, so the fine ground starts from the corrected colours.
        fine?.Write(files, name, picture, deepest);
    }
}
