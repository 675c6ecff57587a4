using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Pictures of single bodies: planets and moons, small bodies, stars by their class, and spacecraft.</summary>
internal static class BodyMedia
{
    // Pixels of a body as large as the picture allows.
    private const int Size = 640;

    // Rocks are worked out ray by ray.
    private const int RockSize = 360;

    [Step("media-bodies", Reads = [ObjectPictures.Planets, ObjectPictures.Moons], Writes = [MediaPicture.Folder],
        Code = ["tools/content/objects", "tools/content/pictures/Noise.cs"])]
    private static void Make(StepFiles files)
    {
        foreach (var (name, painting) in ObjectPictures.PaintBodies(files.Read, Size, RockSize, isClose: true))
            Write(files, name, painting.ToBitmap(), side: painting.Size * 2f / MediaPicture.Height);
    }

    [Step("media-stars", Writes = [MediaPicture.Folder], Code = ["tools/content/objects", "tools/content/pictures/Noise.cs"])]
    private static void Stars(StepFiles files) => Parallel.ForEach(StarIcon.Temperatures, temperature =>
    {
        foreach (var (size, _) in StarIcon.Sizes)
            Write(files, $"Stars/{temperature.Letter}{size}", ObjectPictures.PaintStar(Size / 2, temperature.Letter, size).ToBitmap(), side: 1.7f);
    });

    [Step("media-craft", Writes = [MediaPicture.Folder], Code = ["tools/content/objects"])]
    private static void Craft(StepFiles files)
    {
        foreach (var (name, draw) in SpacecraftIcon.All())
            Write(files, name, SKBitmap.Decode(SpacecraftIcon.Draw(Size, draw)), side: 1.7f);
    }

    private static void Write(StepFiles files, string name, SKBitmap square, float side)
    {
        using var picture = new MediaPicture();
        using (square)
            picture.Add(square, default, side);
        picture.Write(files, name.Replace('/', '-'));
    }
}
