using System.Collections;
using System.Numerics;

namespace Ostrel;

/// <summary>
/// What must look the same: a pair of balls near by and ten million times as far away and as large;
/// a picture drawn directly and by way of a clear target.
/// </summary>
internal static class ObjectsDemo
{
    private const float Farther = 1e7f;

    // Of half the field of view from top to bottom. A narrow window has a larger one, or it would cut the balls at the sides.
    private const float LeastTangent = 0.364f;

    private static readonly Vector3 _placeOfBalls = new(0, 0.45f, 7);

    [Scene("Objects", "Drawings that must look the same")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Objects", Fill);

    private static void Fill(SampleRoom room)
    {
        var belongings = new SceneObject("Belongings").Add<Belongings>();
        var ball = belongings.Add(Ball(64));
        var large = Paint(belongings, new(0.35f, 0.5f, 0.8f));
        var small = Paint(belongings, new(0.95f, 0.6f, 0.3f));
        foreach (var (name, left, scale) in new[] { ("Near", 0, 1f), ("Far", 0.5f, Farther) })
        {
            var layer = Layer.Named(name);
            var pair = new SceneObject(name) { Layer = layer, LocalPosition = _placeOfBalls * scale, LocalScale = new(scale) };
            pair.Add<DepthGroup>().Radius = 1.5f;
            Show(pair, ball, large);

            // Its centre lies on the surface, turned to the viewer: the edge between them is a circle.
            var sunk = new SceneObject("Small", pair) { LocalPosition = new Vector3(0.5f, 0.45f, -0.75f).Unit(), LocalScale = new(0.35f) };
            Show(sunk, ball, small);

            var camera = room.AddView(layer, new(0.02f, 0.03f, 0.07f), (left, 0.5f));
            camera.SceneObject.Add<Turning>();
            room.AddPlacing((_, size) =>
                camera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(Math.Max(LeastTangent, LeastTangent * 1.4f * size.Y / size.X))));
        }

        BuildPictures(room, belongings);
    }

    /// <summary>Two half-transparent discs on the same stripes: the left one stands there, the right one was drawn into a clear target first.</summary>
    private static void BuildPictures(SampleRoom room, Belongings belongings)
    {
        var (layer, hidden) = (Layer.Named("Pictures"), Layer.Named("Hidden picture"));
        room.AddPicture("Pictures");

        const int Side = 160;
        var disc = belongings.Add(Disc(Side));
        var target = RenderTarget.Take(Side, Side);
        target.Name = "disc";
        belongings.Add(target);
        var painter = new SceneObject("Camera Target").Add<Camera>();
        painter.Layers.Add(hidden);
        (painter.Order, painter.Target, painter.Background) = (-1, target, new(0, 0, 0, 0));
        (painter.Orthographic, painter.HalfHeight, painter.Near, painter.Far) = (true, Side / 2f, -10, 10);

        var whole = new AtlasImage(disc, new(0, 0, Side, Side));
        AddPicture("Disc", new("Hidden") { Layer = hidden }, Vector3.Zero, whole, new(1, 1, 1, 0.5f));
        foreach (var (side, image, color) in new[] { (-1, whole, new Color(1, 1, 1, 0.5f)), (1, whole with { Texture = target }, new Color(1, 1, 1)) })
        {
            var home = new SceneObject("Picture") { Layer = layer };
            for (var stripe = 0; stripe < 8; stripe++)
            {
                var hue = stripe / 8f;
                var tint = new Color(hue, 0.3f + (0.5f * (stripe & 1)), 1 - hue);
                AddPicture("Stripe", home, new((stripe * 25) - 87.5f, 0, 1), new(null, new(0, 0, 25, 190)), tint);
            }

            AddPicture("Disc", home, default, image, color);
            room.AddPlacing((middle, size) => home.LocalPosition = new(middle.X + (side * MathF.Round(size.X / 4)), middle.Y - 240, 0));
        }
    }

    private static void AddPicture(string name, SceneObject home, Vector3 place, AtlasImage image, Color color)
    {
        var sprite = new SceneObject(name, home) { Layer = home.Layer, LocalPosition = place }.Add<SpriteRenderer>();
        (sprite.Image, sprite.Color) = (image, color);
    }

    private static void Show(SceneObject at, Mesh mesh, Material material)
    {
        var renderer = at.Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (mesh, material);
    }

    private static Material Paint(Belongings belongings, Color color)
    {
        var material = belongings.Add(new Material(Shader.Find("ball")));
        material.Set("_Color", color);
        return material;
    }

    /// <summary>Radius 1, so that every position is its own normal.</summary>
    private static Mesh Ball(int rows)
    {
        var columns = rows * 2;
        var points = new List<Vector3>();
        var triangles = new List<int>();
        for (var row = 0; row <= rows; row++)
        {
            var (ring, y) = MathF.SinCos(MathF.PI * row / rows);
            for (var column = 0; column <= columns; column++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * column / columns);
                points.Add(new(ring * cos, y, ring * sin));
                if (row == rows || column == columns)
                    continue;
                var i = points.Count - 1;
                triangles.AddRange([i, i + 1, i + columns + 1, i + 1, i + columns + 2, i + columns + 1]);
            }
        }

        var mesh = new Mesh { Name = "ball" };
        mesh.SetPositions(points.ToArray());
        mesh.SetNormals(points.ToArray());
        mesh.SetTriangles(triangles.ToArray());
        return mesh;
    }

    /// <summary>White with a soft edge; every pixel is multiplied by its alpha.</summary>
    private static Texture Disc(int side)
    {
        var texture = new Texture(side, side, PixelFormat.Rgba8) { Name = "disc" };
        var pixels = texture.Pixels();
        for (var i = 0; i < side * side; i++)
        {
            var fromCenter = new Vector2((i % side) + 0.5f, (i / side) + 0.5f) - new Vector2(side / 2f);
            pixels.Slice(i * 4, 4).Fill((byte)(255 * Math.Clamp((side / 2f) - fromCenter.Length(), 0, 1)));
        }

        return texture;
    }
}
