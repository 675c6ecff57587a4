/*
 * Pins down directions, signs and units with worked examples. Each row of Conventions holds a
 * sentence, a function that finds a place, direction or colour, and the value expected; the theory
 * makes a stage of 1920 x 1080 and only then calls the function, since the cameras and objects
 * need it. The small helpers below build these cameras, turns, pictures and projections. A second
 * test sends a point to the screen and back.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What every part that draws takes for granted about directions, signs and units.</summary>
public class SpaceTests
{
    /// <summary>
    /// With 90 degrees the view at distance 5 reaches 5 up, so a unit is 540 / 5 = 108 pixels: x =
    /// 1 lands at 960 + 108 = 1068, y = 1 at 540 + 108 = 648. The third number is the distance from
    /// the camera.
    /// </summary>
    public static TheoryData<string, Func<Vector3>, Vector3> Conventions => new()
    {
        { "a camera looks along +z, x right", () => Wide().ToScreen(new(1, 0, 5)), new(1068, 540, 5) },
        { "y up, pixels from the lower left", () => Wide().ToScreen(new(0, 1, 5)), new(960, 648, 5) },
        { "+90 degrees about y turn forward to the right", () => Turned(0, 90, 0), new(1, 0, 0) },
        { "a positive angle about x looks down", () => Turned(30, 0, 0), new(0, -0.5f, 0.866f) },
        { "Euler angles turn about z, then x, then y", () => Turned(30, 40, -20), new(0.557f, -0.5f, 0.663f) },
        { "front faces run clockwise", () => Seen([0, 1, 2]), Vector3.One },
        { "and back faces don't", () => Seen([0, 2, 1]), Vector3.Zero },
        { "the last row of a picture file is at v = 0", FirstRow, new(1, 0, 0) },
        { "clip depth begins at -1", () => StarDepth(2 / 39f), new(-20 / 19f, -2 / 19f, -1) },
        { "clip depth ends at 1", () => StarDepth(2), new(-20 / 19f, -2 / 19f, 1) },
        { "one unit of the interface is a pixel, the origin the middle", () => Interface().ToScreen(new(100, 50, 0)), new(1060, 590, 0) },
    };

    [Theory]
    [MemberData(nameof(Conventions), DisableDiscoveryEnumeration = true)]
    public void Space_is_as_agreed(string convention, Func<Vector3> found, Vector3 expected)
    {
        using var stage = new Stage(1920, 1080);
        var place = found();
        // The tolerance grows with the length: 0.001 for directions and colours, about 1.2 pixels
        // for a place such as 1068, 540.
        Assert.True(Vector3.Distance(expected, place) < 1e-3f * Math.Max(1, expected.Length()), $"{convention}: expected {expected}, found {place}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_point_comes_back_from_the_screen(bool orthographic)
    {
        // An area away from the corner and a camera moved and turned about three axes, so that a
        // forgotten offset or a wrong order of turns can't cancel out.
        using var stage = new Stage(draw: false);
        var camera = Wide();
        (camera.Orthographic, camera.HalfHeight, camera.Area) = (orthographic, 20, new(100, 50, 640, 480));
        camera.SceneObject.Position = new(3, -2, 1);
        camera.SceneObject.Rotation = Quaternion.CreateFromYawPitchRoll(0.4f, 0.2f, -0.7f);
        var point = new Vector3(4, 1, 9);

        Assert.True(Vector3.Distance(point, camera.FromScreen(camera.ToScreen(point))) < 1e-4f);
    }

    private static Camera Wide()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.FieldOfView = 90;
        return camera;
    }

    private static Camera Interface()
    {
        // Half the height is 540 of 1080 pixels, which makes one unit one pixel.
        var camera = Wide();
        (camera.Orthographic, camera.HalfHeight, camera.Near, camera.Far) = (true, 540, -10000, 10000);
        return camera;
    }

    private static Vector3 Turned(float x, float y, float z)
    {
        const float Degree = MathF.PI / 180;
        // The function takes yaw, pitch, roll, hence y before x, and turns about z first. That
        // leaves forward as it is, so for 30, 40, -20 the result is (sin 40 cos 30, -sin 30, cos
        // 40 cos 30) = (0.557, -0.5, 0.663).
        var turn = Quaternion.CreateFromYawPitchRoll(y * Degree, x * Degree, z * Degree);
        return new SceneObject("turned") { LocalRotation = turn }.DirectionToWorld(Vector3.UnitZ);
    }

    /// <summary>Two entries of the star camera's projection, and the clip depth of a point in its view.</summary>
    private static Vector3 StarDepth(float depth)
    {
        var camera = Wide();
        (camera.Near, camera.Far) = (2 / 39f, 2);
        var projection = camera.Projection;
        // With near 2/39 and far 2 the entries are -(far + near) / (far - near) = -20/19 and -2
        // far near / (far - near) = -2/19. At depth 2 this gives 40/19 - 2/19 = 2, and divided by
        // the depth 1.
        return new(projection[2, 2], projection[2, 3], (projection * camera.View).Point(new(0, 0, depth)).Z);
    }

    /// <summary>The colour inside a white triangle of a shader that culls.</summary>
    private static Vector3 Seen(int[] triangle)
    {
        var camera = Interface();
        camera.Layers.Add(Layer.Named("Test"));
        using var mesh = new Mesh();
        // Seen along +z, 0, 1, 2 goes up and then down to the right, which is clockwise; 0, 2, 1
        // is the same triangle from behind.
        mesh.SetPositions([new(0, 0, 0), new(0, 20, 0), new(20, 0, 0)]);
        mesh.SetTriangles(triangle);
        using var material = new Material(Shader.FromText("culling", """
            // cull back
            #ifdef VERTEX
            void main() { gl_Position = uMvp * vec4(aPosition, 1.0); }
            #else
            void main() { oColor = vec4(1.0); }
            #endif
            """));
        var renderer = new SceneObject("triangle") { Layer = Layer.Named("Test") }.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (mesh, material);
        camera.Render();
        using var picture = Gpu.ReadScreen();
        // 5 pixels right of and above the middle at 960, 540, well inside the triangle, whose long
        // side is x + y = 20.
        var color = picture.Sample(new(965 / 1920f, 545 / 1080f));
        return new(color.R, color.G, color.B);
    }

    private static Vector3 FirstRow()
    {
        // A red row below a blue one.
        using var picture = new Texture(1, 2, PixelFormat.Rgba8);
        new byte[] { 255, 0, 0, 255, 0, 0, 255, 255 }.CopyTo(picture.Pixels());
        // Another decoder, which counts rows from the top, looks at the file first: if writing and
        // reading both turned the picture over, the round trip alone would not show it.
        using var file = SkiaSharp.SKBitmap.Decode(picture.Encode(PictureFormat.Png));
        Assert.Equal(SkiaSharp.SKColors.Red, file.GetPixel(0, 1));
        using var read = Texture.Decode(picture.Encode(PictureFormat.Png))!;
        var color = read.Sample(new(0.5f, 0));
        return new(color.R, color.G, color.B);
    }
}
