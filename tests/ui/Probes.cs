namespace Ostrel.Tests;

/// <summary>Pictures that are 8 design pixels wide, in few densities, and other resources that only tests need.</summary>
internal static class Probes
{
    [Resource("Probes/coarse@1")]
    [Resource("Textures/Interface/probe@1")]
    private static Texture At1() => Make(1);

    [Resource("Probes/coarse@2")]
    [Resource("Probes/fine@2")]
    [Resource("Textures/Interface/probe@2")]
    private static Texture At2() => Make(2);

    [Resource("Probes/fine@3")]
    private static Texture At3() => Make(3);

    [Resource("Materials/Probe")]
    private static Material Material() => new(Shader.Find("sprite"));

    /// <summary>A row of a menu with a slider in it.</summary>
    [Resource("Templates/Interface/ListItems/Menu/TestSlider")]
    private static void SliderRow(SceneObject root)
    {
        Resources.Load<Template>("Templates/Interface/Slider")!.Create(root);
        root.Add<ListItem>(row => (row.Anchor, row.DesignSize) = ([AnchorRule.BOTH_SIDE, AnchorRule.MAX_SIDE], new(0, 54)));
    }

    private static Texture Make(int density) => new(8 * density, 8 * density, PixelFormat.Rgba8);
}
