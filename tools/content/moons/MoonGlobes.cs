using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints the moons of other planets from their measured colours.</summary>
internal static class MoonGlobes
{
    private const string Colours = "tables/globes/moons.tsv";
    private const string Pictures = "Moons/Main";

    // A level less than planets have: a moon seldom fills more than half the window.
    private const int Size = 1024, LargestLod = 3;

    /// <summary>What tells one ground from another.</summary>
    /// <param name="Craters">Scattered ones.</param>
    /// <param name="Largest">Their radius in degrees.</param>
    /// <param name="Relief">How much slopes are shaded.</param>
    /// <param name="Patches">Contrast of what spans several degrees.</param>
    /// <param name="Grain">Contrast of the finest detail.</param>
    /// <param name="Detail">What only this moon has, painted over its ground.</param>
    /// <param name="Colour">Of moons whose maps hold only a half or the shadows of one day.</param>
    private sealed record Ground(string Name, int Craters, float Largest, float Relief, float Patches,
        float Grain, Func<MoonDetails, Spot, Vector3, Vector3>? Detail = null, string? Colour = null);

    private static readonly Ground[] _grounds =
    [
        new("Io", 0, 0, 0, 0.5f, 0.3f, static (details, spot, light) => details.Io(spot, light)),
        new("Europa", 12, 1.6f, 0.3f, 0.1f, 0.1f, static (details, spot, light) => details.Europa(spot, light)),
        new("Ganymede", 2600, 2.2f, 0.5f, 0.28f, 0.2f, static (details, spot, light) => details.Ganymede(spot, light)),
        new("Callisto", 9000, 2.6f, 0.6f, 0.26f, 0.24f, static (details, spot, light) => details.Callisto(spot, light)),
        new("Mimas", 6500, 9, 1, 0.06f, 0.08f),
        new("Enceladus", 900, 3.5f, 0.7f, 0.05f, 0.05f, static (details, spot, light) => details.Enceladus(spot, light)),
        new("Tethys", 7000, 8, 0.9f, 0.06f, 0.08f),
        new("Dione", 5500, 7, 0.8f, 0.1f, 0.1f, static (details, spot, light) => details.Cliffs(spot, light)),
        new("Rhea", 8000, 7, 0.8f, 0.08f, 0.1f, static (details, spot, light) => details.Cliffs(spot, light)),
        new("Iapetus", 6500, 8, 0.8f, 0.12f, 0.1f, static (details, spot, light) => details.Iapetus(spot, light)),
        new("Miranda", 3500, 4, 0.8f, 0.14f, 0.12f, static (details, spot, light) => details.Miranda(spot, light), Colour: "#ABABA9"),
        new("Ariel", 4500, 4, 0.8f, 0.14f, 0.1f, static (details, spot, light) => details.Valleys(spot, light), Colour: "#B4B2AF"),
        new("Umbriel", 6500, 6, 0.8f, 0.14f, 0.1f, Colour: "#7D7C7B"),
        new("Titania", 6500, 6, 0.8f, 0.12f, 0.1f, static (details, spot, light) => details.Valleys(spot, light), Colour: "#A49E98"),
        new("Oberon", 6000, 7, 0.8f, 0.16f, 0.1f, Colour: "#9C948E"),
        new("Triton", 60, 1, 0.3f, 0.12f, 0.12f, static (details, spot, light) => details.Triton(spot, light), Colour: "#C9BEB7"),
        new("Charon", 4200, 4, 0.8f, 0.14f, 0.12f, static (details, spot, light) => details.Charon(spot, light), Colour: "#A0978F"),
    ];

    /// <summary>Basins that one knows a moon by: latitude, longitude and radius in degrees.</summary>
    private static readonly (string Moon, float Latitude, float Longitude, float Radius)[] _basins =
    [
        ("Mimas", -1.4f, -111.8f, 20), ("Tethys", 32.8f, -128.9f, 23), ("Tethys", -10.8f, 110.8f, 9), ("Dione", -57, -145, 17), ("Rhea", 34.2f, -151.7f, 13),
        ("Iapetus", -40.5f, 95.3f, 19), ("Iapetus", 16.9f, -28.4f, 20),
        ("Oberon", -46.1f, 44.4f, 8), ("Titania", -15.8f, -72.9f, 11), ("Umbriel", -7.9f, -86.4f, 6),
    ];

    [Step("moons", Reads = [Colours], Writes = [Pictures], Code = ["tools/content/catalogue/Sheet.cs"])]
    private static void Moons(StepFiles files)
    {
        var table = files.Read(Colours);
        for (var i = 0; i < _grounds.Length; i++)
            Paint(files, _grounds[i], _grounds[i].Colour == null ? CellColours.Read(table, _grounds[i].Name) : null, 200 + (i * 10));
        Titan(files);
    }

    private static void Paint(StepFiles files, Ground ground, CellColours? cells, int seed)
    {
        var picture = new GlobePicture(Size);
        var (patches, grain, details) = (new Noise(seed), new Noise(seed + 1), new MoonDetails(seed + 2));
        var craters = new Craters(Size, seed + 3);
        var colour = Light.Of(ground.Colour ?? "#FFFFFF");
        if (ground.Craters > 0)
            craters.Scatter(ground.Craters, 0.4f, ground.Largest, seed + 4);
        foreach (var (_, latitude, longitude, radius) in _basins.Where(basin => basin.Moon == ground.Name))
            craters.Add(latitude, longitude, radius, 0.8f);
        RockGlobes.PaintGround(picture, craters, ground.Relief, (spot, x, y) =>
        {
            var light = cells?.At(RockGlobes.Strayed(spot, patches, 3, 7)) ?? colour;
            light *= 1 + (ground.Patches * patches.Fractal(spot.Direction * 9, 6, 0.7f)) + (ground.Grain * grain.Fractal(spot.Direction * 45, 4, 0.75f));
            if (ground.Detail != null)
                light = ground.Detail(details, spot, light);
            return light * (1 + (0.7f * craters.Rays(x, y)));
        });
        if (cells != null)
            picture.Match(cells);
        LevelFiles.Write(files, $"{Pictures}/{ground.Name}", picture, LargestLod);
    }

    /// <summary>To the eye a smooth ball of orange haze, a little darker in the north.</summary>
    private static void Titan(StepFiles files)
    {
        var picture = new GlobePicture(Size);
        var (haze, veil) = (Light.Of("#DFA64E"), new Noise(199));
        picture.Paint(spot =>
            haze * (1 - (0.1f * MathEx.Smooth(-10, 70, spot.Latitude)) + (0.02f * veil.Fractal(spot.Direction * new Vector3(1.5f, 1.5f, 9), 3))));
        LevelFiles.Write(files, $"{Pictures}/Titan", picture, LargestLod);
    }
}
