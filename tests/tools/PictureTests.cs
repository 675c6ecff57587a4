using System.Numerics;
using Ostrel.Content;
using SkiaSharp;
using Xunit;

namespace Ostrel.Tests;

public sealed class PictureTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("tavoro").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_written_map_is_read_with_the_south_below_and_the_west_on_the_left()
    {
        var picture = new GlobePicture(64);
        picture.Paint(spot => new Vector3(spot.Latitude > 0 ? 1 : 0.05f, spot.Longitude > 0 ? 1 : 0.05f, 0.2f));
        LevelFiles.Write(new StepFiles(new StepAttribute("test") { Writes = ["Planets"] }, _folder), "Planets/Main/Test", picture);

        // The smallest level is one block, which can't hold four colours.
        for (var lod = 1; lod < 5; lod++)
        {
            using var bundle = AssetBundle.Read(Path.Combine(_folder, $"Planets/Main/Test{lod:00}.bundle"))!;
            var texture = bundle.Load<Texture>($"Test{lod:00}")!;
            Assert.Equal((4 << lod, lod + 3), (texture.Width, texture.Levels));
            var (northWest, southEast) = (texture.Sample(new(0.1f, 0.9f)), texture.Sample(new(0.9f, 0.1f)));
            Assert.True(northWest.R > 0.95f && northWest.G < 0.3f && southEast.R < 0.3f && southEast.G > 0.95f, $"{lod}: {northWest} {southEast}");
        }
    }

    [Fact]
    public void Smooth_colours_survive_compression()
    {
        var (pixels, block) = (new Vector3[16], new byte[8]);
        for (var i = 0; i < 16; i++)
            pixels[i] = new Vector3(120 + (i * 2), 90 + i, 60 + (i / 2f));
        BlockColours.Compress(pixels, block);
        using var texture = new Texture(4, 4, PixelFormat.Bc1) { Filter = Filter.Nearest };
        block.CopyTo(texture.Pixels());
        for (var i = 0; i < 16; i++)
        {
            var color = texture.Sample(new(((i % 4) + 0.5f) / 4, ((i / 4) + 0.5f) / 4));
            Assert.InRange(Vector3.Distance(new Vector3(color.R, color.G, color.B) * 255, pixels[i]), 0, 9);
        }
    }

    /// <summary>At the equinoxes the border of day and night runs through the poles; in June the northern one has day all round, in December night.</summary>
    [Fact]
    public void The_drawing_of_the_seasons_has_day_and_night_where_they_are()
    {
        var picture = new MediaPicture();
        Seasons.Draw(picture);
        picture.Write(new StepFiles(new StepAttribute("test") { Writes = [MediaPicture.Folder] }, _folder), "seasons");
        using var read = SKBitmap.Decode(Path.Combine(_folder, MediaPicture.Folder, "seasons-1280.jpg"));
        int[] lit = [.. Seasons.ToSun.Select(toSun =>
        {
            // A ring round the white dot that marks the pole.
            var (pole, ring) = (MediaPicture.Pixel(Seasons.PoleAt(toSun)), Enumerable.Range(0, 36).Select(static i => i * MathF.PI / 18));
            return ring.Count(angle => read.GetPixel((int)(pole.X + (8 * MathF.Cos(angle))), (int)(pole.Y + (8 * MathF.Sin(angle)))).Blue > 140);
        })];
        Assert.InRange(lit[0], 0, 3);
        Assert.InRange(lit[1], 10, 26);
        Assert.InRange(lit[2], 32, 36);
        Assert.InRange(lit[3], 10, 26);
    }

    /// <summary>Copernicus, Theophilus, and Plato, whose floor is flooded. Inside the western rim the ground falls to the east.</summary>
    [Theory]
    [InlineData(9.6f, -20.1f, 96)]
    [InlineData(-11.5f, 26.3f, 99)]
    [InlineData(51.6f, -9.4f, 101)]
    public void The_craters_of_the_Moon_have_walls_and_a_flat_floor(float latitude, float longitude, float diameter)
    {
        Assert.SkipUnless(Folders.Locate("Moons/Bump/Moon04.bundle") != null, "There is no relief of the Moon yet.");
        using var bundle = AssetBundle.Read(Folders.Locate("Moons/Bump/Moon04.bundle")!)!;
        var relief = bundle.Load<Texture>("Moon04")!;
        Assert.True(Slope(-0.88f) > 0.12f, $"{Slope(-0.88f)}");
        Assert.True(Slope(0.88f) < -0.12f, $"{Slope(0.88f)}");
        Assert.InRange(Slope(-0.3f), -0.06f, 0.06f);

        // To the east, in a place so many radii east of the middle.
        float Slope(float radii)
        {
            var degrees = radii * diameter / 2 / 30.32f / MathF.Cos(float.DegreesToRadians(latitude));
            var stored = (relief.Sample(new((longitude + degrees + 180) / 360, (latitude + 90) / 180)).R * 2) - 1;
            return stored * MathF.Abs(stored);
        }
    }
}
