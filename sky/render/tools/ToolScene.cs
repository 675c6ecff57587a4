/*
 * Adds the Telrad, the ruler and the crosshairs to the scene "Sky" and hands them to one
 * ToolsController. The Telrad stands alone on the solar layer, because it follows a camera in
 * space, while the other two are children of "Tools" on the layer of the names. All three start
 * inactive, and the controller wakes them through their Enable methods.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel.Sky;

/// <summary>Builds the observing tools.</summary>
internal static class ToolScene
{
    /// <summary>
    /// Must agree with the number of DiameterRatios in RulerMesh: label i reads ring i, so a fourth
    /// label would reach past the radii.
    /// </summary>
    private const int Rings = 3;

    [Resource("Materials/SkyLine")]
    private static Material Line() => new(Shader.Find("line"));

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var telrad = new SceneObject("Telrad") { Layer = SkyLayers.Solar, Active = false }.Add<Telrad>();

        // In pixels, and yet part of every picture of the sky.
        var tools = new SceneObject("Tools") { Layer = SkyLayers.SkyNames };
        tools.Add<ToolsController>(it =>
        {
            it.Anchor = [BOTH_SIDE, BOTH_SIDE];
            (it.Telrad, it.Ruler, it.Crosshairs) = (telrad, BuildRuler(tools), BuildCrosshairs(tools));
        });
        yield break;
    }

    private static Ruler BuildRuler(SceneObject tools)
    {
        var ruler = new SceneObject("Ruler", tools) { Active = false };
        var landscape = new SceneObject("Landscape", ruler).Add<RulerMesh>();
        var portrait = new SceneObject("Portrait", ruler).Add<RulerMesh>(it => it.IsPortrait = true);
        return ruler.Add<Ruler>(it =>
        {
            (it.Alpha, it.LandscapeMesh, it.PortraitMesh) = (0, landscape, portrait);
            it.Radiuses = [.. Enumerable.Range(0, Rings).Select(i => AddLabel(ruler, $"Radius{i}", "rulerColor"))];
        });
    }

    private static Crosshairs BuildCrosshairs(SceneObject tools)
    {
        var crosshairs = new SceneObject("Crosshairs", tools) { Active = false };
        // The first two lines are centred in the first rule and held to opposite sides in the
        // second; the last two are the other way round.
        AnchorRule[][] sides = [[CENTER, MIN_SIDE], [CENTER, MAX_SIDE], [MIN_SIDE, CENTER], [MAX_SIDE, CENTER]];
        return crosshairs.Add<Crosshairs>(it =>
        {
            it.Alpha = 0;
            it.Coordinates = AddLabel(crosshairs, "Coordinates", "crosshairsLargeColor");
            it.Lines = [.. sides.Select((side, i) => new SceneObject($"Line{i}", crosshairs).Add<Sprite>(line =>
            {
                line.ShowPlain();
                line.Anchor = side;
            }))];
        });
    }

    private static SpriteText AddLabel(SceneObject parent, string name, string colorTag) => new SceneObject(name, parent).Add<SpriteText>(it =>
    {
        // Shared by the ruler's labels and the coordinates, which differ only in name, parent and
        // colour tag.
        it.Font = InterfaceFonts.Regular;
        it.TextMaterial = Resources.Load<Material>("Materials/Caption");
        it.IsSimple = true;
        it.HorizontalAlignment = HorizontalAlignment.Center;
        it.ColorTag = colorTag;
        it.CharacterSizeTag = "SkyNameSize";
    });
}
