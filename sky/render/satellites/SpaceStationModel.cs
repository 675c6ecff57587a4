using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the space station. It is two units long; z is the way it flies, y away from the Earth.</summary>
internal static class SpaceStationModel
{
    // Thin blankets: the Sun shines through them, and one sees them from behind.
    private const float ThroughWings = 1.15f;

    private static readonly Color _hull = new(1, 0.98f, 0.94f), _truss = new(0.82f, 0.82f, 0.84f), _gold = new(1, 0.72f, 0.36f),
        _radiator = new(1, 1, 1), _cells = new(0.36f, 0.46f, 0.9f), _dark = new(0.42f, 0.42f, 0.45f);

    [Resource("Satellites/ISS"), Resource("PlanetsUpgrade/ISS")]
    private static void SpaceStation(SceneObject root)
    {
        var cells = Resources.Load<Texture>("Textures/Craft/Blanket");
        AddWings(root, cells);
        AddModules(root);
        AddRadiators(root);
        new CraftMesh().Box(new(0.17f, 0, -0.38f), new(0.24f, 0.005f, 0.05f)).Box(new(-0.17f, 0, -0.38f), new(0.24f, 0.005f, 0.05f))
            .Box(new(0.1f, -0.3f, 0.05f), new(0.11f, 0.004f, 0.035f)).Box(new(-0.1f, -0.3f, 0.05f), new(0.11f, 0.004f, 0.035f))
            .Build(root, _cells, cells, ThroughWings);
    }

    /// <summary>The truss, and on each of its ends two pairs of wings, each of two blankets with a mast between them.</summary>
    private static void AddWings(SceneObject root, Texture? cells)
    {
        var truss = new CraftMesh().Box(new(0, 0.06f, 0), new(1.94f, 0.04f, 0.04f));
        var (wings, boxes) = (new CraftMesh(), new CraftMesh());
        foreach (var x in (ReadOnlySpan<float>)[-0.93f, -0.7f, 0.7f, 0.93f])
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                truss.Tube(new(x, 0.06f, 0), new(x, 0.06f, end * 0.65f), 0.005f);
                boxes.Box(new(x, 0.06f, end * 0.07f), new(0.17f, 0.014f, 0.014f)).Box(new(x, 0.06f, end * 0.645f), new(0.17f, 0.008f, 0.01f));
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    wings.Box(new(x + (side * 0.046f), 0.06f, end * 0.36f), new(0.078f, 0.003f, 0.56f));
            }
        foreach (var x in (ReadOnlySpan<float>)[-0.56f, -0.4f, -0.18f, 0.18f, 0.4f, 0.56f])
            boxes.Box(new(x, 0.06f, 0), new(0.05f, 0.06f, 0.058f));
        truss.Build(root, _truss, Resources.Load<Texture>("Textures/Craft/Truss"));
        boxes.Build(root, _hull, Resources.Load<Texture>("Textures/Craft/Hull"));
        wings.Build(root, _gold, cells, ThroughWings);
    }

    /// <summary>Living quarters from the back to the front, laboratories to both sides, and a craft that has docked below.</summary>
    private static void AddModules(SceneObject root)
    {
        var (hull, rings) = (new CraftMesh(), new CraftMesh());
        Add(new(0, 0, -0.47f), new(0, 0, -0.26f), 0.036f);
        Add(new(0, 0, -0.26f), new(0, 0, -0.03f), 0.042f);
        Add(new(0, 0, -0.03f), new(0, 0, 0.19f), 0.047f);
        Add(new(0, 0, 0.19f), new(0, 0, 0.345f), 0.044f);
        Add(new(0.04f, 0, 0.28f), new(0.21f, 0, 0.28f), 0.045f);
        Add(new(-0.04f, 0, 0.28f), new(-0.28f, 0, 0.28f), 0.045f);
        Add(new(0.04f, 0, 0.02f), new(0.16f, 0, 0.02f), 0.04f);
        Add(new(0, -0.04f, 0.05f), new(0, -0.2f, 0.05f), 0.036f);
        Add(new(0, -0.04f, -0.36f), new(0, -0.17f, -0.36f), 0.024f);

        // The docked craft with its nose up.
        hull.Tube(new(0, -0.21f, 0.05f), new(0, -0.25f, 0.05f), 0.014f, 0.03f).Tube(new(0, -0.25f, 0.05f), new(0, -0.33f, 0.05f), 0.03f);
        hull.Build(root, _hull, Resources.Load<Texture>("Textures/Craft/Hull"));
        rings.Build(root, _dark);

        void Add(Vector3 from, Vector3 to, float radius)
        {
            // The ends are cones, behind which the next one begins.
            var (along, cone) = (Vector3.Normalize(to - from), 0.45f * radius);
            hull.Tube(from, from + (along * cone), 0.55f * radius, radius).Tube(from + (along * cone), to - (along * cone), radius)
                .Tube(to - (along * cone), to, radius, 0.55f * radius);
            foreach (var at in (ReadOnlySpan<Vector3>)[from + (along * cone * 1.1f), to - (along * cone * 1.1f)])
                rings.Tube(at - (along * 0.0016f), at + (along * 0.0016f), radius * 1.03f);
        }
    }

    /// <summary>Three long ones on each side, and the great ones behind.</summary>
    private static void AddRadiators(SceneObject root)
    {
        var panels = new CraftMesh();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (var i = 0; i < 3; i++)
                panels.Box(new(side * (0.25f + (0.05f * i)), 0.05f, -0.2f), new(0.046f, 0.004f, 0.3f));
            panels.Box(new(side * 0.62f, 0.02f, -0.12f), new(0.04f, 0.004f, 0.16f));
        }
        panels.Build(root, _radiator, Resources.Load<Texture>("Textures/Craft/Radiator"), ThroughWings);
    }

    /// <summary>Cloth in long strips of almost the same white, a seam round it, and a rail to hold on to.</summary>
    [Resource("Textures/Craft/Hull")]
    private static Texture Hull() => Paint(static (x, y) =>
    {
        const int Strip = 16;
        var light = 0.96f + (0.04f * (x / Strip % 2));
        if (y < 2)
            light *= 0.86f;
        return x == 24 && y is > 10 and < 50 ? 0.78f : light;
    });

    /// <summary>Narrow folds across, and in each of them cells so small that they are only seen from close by.</summary>
    [Resource("Textures/Craft/Blanket")]
    private static Texture Blanket() => Paint(static (x, y) =>
    {
        const int Fold = 16, Cell = 8;
        return y % Fold == 0 ? 0.66f : (0.9f + (0.1f * (y % Fold) / Fold)) * (x % Cell == 0 || y % Cell == 0 ? 0.9f : 1);
    });

    /// <summary>Smooth panels with a hinge between them.</summary>
    [Resource("Textures/Craft/Radiator")]
    private static Texture Radiator() => Paint(static (_, y) => y < 2 ? 0.7f : y % 8 == 0 ? 0.95f : 1);

    /// <summary>Bars that cross, and the dark between them.</summary>
    [Resource("Textures/Craft/Truss")]
    private static Texture Truss() => Paint(static (x, y) =>
        x is < 5 or > 58 || y is < 5 or > 58 || Math.Abs(x - y) < 4 || Math.Abs(63 - x - y) < 4 ? 1 : 0.3f);

    private static Texture Paint(Func<int, int, float> light)
    {
        const int Size = 64;
        var texture = new Texture(Size, Size, PixelFormat.Rgba8, mips: true) { Wrap = Wrap.Repeat, Filter = Filter.Trilinear };
        var pixels = texture.Pixels();
        for (var i = 0; i < Size * Size; i++)
        {
            pixels.Slice(4 * i, 3).Fill((byte)(255 * Math.Min(light(i % Size, i / Size), 1)));
            pixels[(4 * i) + 3] = 255;
        }
        texture.Upload();
        return texture;
    }
}
