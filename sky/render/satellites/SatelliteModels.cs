namespace Ostrel.Sky;

/// <summary>Builds the models of satellites. A model is two units long; z is the way it flies, y away from the Earth.</summary>
internal static class SatelliteModels
{
    private static readonly Color _hull = new(0.92f, 0.92f, 0.94f), _truss = new(0.66f, 0.67f, 0.7f),
    _foil = new(0.85f, 0.62f, 0.25f), _cells = new(0.3f, 0.38f, 0.75f),
        _copper = new(0.86f, 0.56f, 0.3f), _radiator = new(1, 1, 1);

    /// <summary>Cells with the thin gaps between them.</summary>
    [Resource("Textures/SolarCells")]
    private static Texture SolarCells()
    {
        const int Size = 32, Gap = 3;
        var texture = new Texture(Size, Size, PixelFormat.Rgba8, mips: true) { Wrap = Wrap.Repeat, Filter = Filter.Trilinear };
        var pixels = texture.Pixels();
        for (var i = 0; i < Size * Size; i++)
        {
            pixels.Slice(4 * i, 3).Fill((byte)(i % Size < Gap || i / Size < Gap ? 110 : 255));
            pixels[(4 * i) + 3] = 255;
        }
        texture.Upload();
        return texture;
    }

    [Resource("Satellites/Default"), Resource("PlanetsUpgrade/Default")]
    private static void Default(SceneObject root)
    {
        new CraftMesh().Box(default, new(0.28f, 0.28f, 0.4f)).Build(root, _foil);
        new CraftMesh().Tube(new(0, 0, 0.2f), new(0, 0, 0.32f), 0.09f).Tube(new(-0.3f, 0, 0), new(0.3f, 0, 0), 0.015f).Build(root, _hull);
        new CraftMesh().Box(new(0.62f, 0, 0), new(0.72f, 0.01f, 0.3f)).Box(new(-0.62f, 0, 0), new(0.72f, 0.01f, 0.3f))
            .Build(root, _cells, Resources.Load<Texture>("Textures/SolarCells"));
    }

    [Resource("Satellites/ISS"), Resource("PlanetsUpgrade/ISS")]
    private static void SpaceStation(SceneObject root)
    {
        // The truss with a mast in the middle of each wing.
        var truss = new CraftMesh().Box(new(0, 0.06f, 0), new(1.94f, 0.045f, 0.045f));
        var (wings, cells) = (new CraftMesh(), Resources.Load<Texture>("Textures/SolarCells"));
        foreach (var x in (ReadOnlySpan<float>)[-0.93f, -0.7f, 0.7f, 0.93f])
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                truss.Tube(new(x, 0.06f, 0), new(x, 0.06f, end * 0.64f), 0.007f);
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    wings.Box(new(x + (side * 0.045f), 0.06f, end * 0.36f), new(0.075f, 0.006f, 0.56f));
            }
        truss.Build(root, _truss);
        wings.Build(root, _copper, cells);

        // Living quarters from the back to the front, laboratories to both sides, and a craft that has docked below.
        new CraftMesh().Tube(new(0, 0, -0.46f), new(0, 0, -0.26f), 0.035f)
            .Tube(new(0, 0, -0.25f), new(0, 0, -0.03f), 0.042f).Tube(new(0, 0, -0.02f), new(0, 0, 0.18f), 0.048f)
            .Tube(new(0, 0, 0.19f), new(0, 0, 0.34f), 0.044f).Tube(new(0.045f, 0, 0.28f), new(0.2f, 0, 0.28f), 0.045f)
            .Tube(new(-0.045f, 0, 0.28f), new(-0.27f, 0, 0.28f), 0.045f)
            .Tube(new(0, -0.04f, 0.05f), new(0, -0.2f, 0.05f), 0.035f).Tube(new(0.04f, 0, 0.02f), new(0.15f, 0, 0.02f), 0.038f).Build(root, _hull);
        new CraftMesh().Box(new(0.3f, 0.05f, -0.2f), new(0.11f, 0.006f, 0.3f)).Box(new(-0.3f, 0.05f, -0.2f), new(0.11f, 0.006f, 0.3f)).Build(root, _radiator);
        new CraftMesh().Box(new(0.17f, 0, -0.38f), new(0.24f, 0.005f, 0.05f)).Box(new(-0.17f, 0, -0.38f), new(0.24f, 0.005f, 0.05f)).Build(root, _cells, cells);
    }
}
