/*
 * Draws a slanted ellipse as a line of 720 pieces and measures the light across it at places all
 * along most of its length. At gives a point of the orbit in space, and Pixel projects it as the
 * camera does, so the test knows where the line must lie without searching for it. A gap at a
 * joint would lower the measured light, and an overlap would raise it.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class PathPiecesTests
{
    /// <summary>An orbit seen from the side: hundreds of joints at all slants, and none of them dark or bright.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    public void The_pieces_of_a_path_meet_without_holes(float width)
    {
        const int Pieces = 720;
        using var stage = new Stage(800, 800);
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Clear = Clear.Color;
        camera.Background = new(0, 0, 0);
        camera.FieldOfView = 60;
        camera.Near = 0.1f;
        camera.Far = 100;
        // White at half opacity over black should give 0.5. That leaves room to see an overlap,
        // which a full white would hide.
        var line = new SceneObject("Orbit").Add<LineMesh>(it =>
            (it.Material, it.LineWidth, it.DotWidth, it.LineColor) = (new Material(Shader.Find("path")), width, 0, new(1, 1, 1, 0.5f)));
        camera.Layers.Add(line.SceneObject.Layer);
        var points = new IndexedDeque<Vector3D>();
        // One point more than there are pieces: the last repeats the first and closes the orbit.
        for (var i = 0; i <= Pieces; i++)
            points.AddLast(At(i));
        line.GenerateMesh(0, points, 0, 1, Pieces - 1, At(0), At(0));
        line.SceneObject.LocalPosition = (Vector3)At(0);
        line.AllowToBeCycled(true);
        stage.Step(3);
        using var picture = stage.Picture();
        // With the variable PICTURES set to a folder, the picture is kept there for a look by eye.
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, $"pieces-{width}.png"), picture.Encode(PictureFormat.Png));

        // Across the line all its light adds up to its width.
        for (var i = 2 * Pieces; i < 18 * Pieces; i++)
        {
            // Twenty samples to a piece, from piece 72 to piece 648, so a tenth of the orbit at
            // either end is left out.
            var (at, next) = (Pixel(i / 20.0), Pixel((i + 1) / 20.0));
            var across = Vector2.Normalize(next - at) is var way ? new Vector2(-way.Y, way.X) : default;
            var light = 0f;
            // Quarter steps from 5 pixels on one side to 5 on the other, each weighted by a
            // quarter, add up to the area under the profile. A width of 2 should give about 1, and
            // 0.7 to 1.3 passes.
            for (var step = -20; step <= 20; step++)
                light += picture.Sample((at + (across * step / 4)) / 800).R / 4;
            Assert.True(Math.Abs(light / width - 0.5f) < 0.15f, $"{light / width} at {at}");
        }

        static Vector3D At(double piece)
        {
            var (sin, cos) = Math.SinCos(piece * Math.Tau / Pieces);
            return new(2 * cos, 1.2 * sin, 5 + sin);
        }

        static Vector2 Pixel(double piece)
        {
            // The screen's half height is 400 pixels, and half of the 60 degree field is 30
            // degrees, or pi / 6.
            var at = At(piece);
            return new Vector2((float)(at.X / at.Z), (float)(at.Y / at.Z)) * 400 / MathF.Tan(MathF.PI / 6) + new Vector2(400);
        }
    }
}
