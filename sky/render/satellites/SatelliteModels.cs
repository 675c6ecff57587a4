namespace Ostrel.Sky;

/// <summary>Builds the models of satellites. A model is two units long; z is the way it flies, y away from the Earth.</summary>
internal static class SatelliteModels
{
    private static readonly Color _hull = new(0.92f, 0.92f, 0.94f), _foil = new(0.85f, 0.62f, 0.25f), _cells = new(0.3f, 0.38f, 0.75f);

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
}
