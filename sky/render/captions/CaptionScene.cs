using System.Collections;
using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.Sky;

/// <summary>Builds the names of objects and what they are made from.</summary>
internal static class CaptionScene
{
    private const string Caption = "Templates/Captions/Object", Label = "Templates/Captions/WorldSide";

    // Points.
    private const float IconSize = 24;
    private const float IconGap = 6;

    [Resource("Materials/Caption")]
    private static Material Usual()
    {
        Shader.Find("text+DAYLIGHT");
        return ForTexts("text");
    }

    [Resource("Materials/CaptionOverCamera")]
    private static Material OverCamera() => ForTexts("text+OUTLINE");

    /// <summary>For texts that stand beside their point in the sky.</summary>
    [Resource("Materials/SkyLabel")]
    private static Material SkyLabel() => ForTexts("sky-label");

    private static Material ForTexts(string shader)
    {
        var material = new Material(Shader.Find(shader));
        material.Set("_MainTex", Font.Find("main").Material.Texture("_MainTex"));
        return material;
    }

    [Resource(Label)]
    private static void BuildLabel(SceneObject root) =>
        root.Add<UsualText>(it => (it.TextMaterial, it.FontSize) = (Resources.Load<Material>("Materials/SkyLabel"), 16));

    [Resource(Caption)]
    private static void BuildCaption(SceneObject root)
    {
        var sign = new SceneObject("Icon", root) { Active = false };
        var icon = sign.Add<SkyObjectCaptionIcon>(it =>
            (it.Anchor, it.DesignSize, it.BorderMax) = ([MAX_SIDE, CENTER], new(IconSize), new(-IconSize - IconGap, 0)));
        icon.FrontSide = sign.AddIcon("Front", "info", size: IconSize);

        // It is seen from behind.
        var back = new SceneObject("Back", sign) { LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI), Active = false };
        icon.BackSide = back.Add<Control>(it => it.Anchor = [BOTH_SIDE, BOTH_SIDE]);
        icon.BackSideCircle = back.AddIcon("Circle", "circle", size: IconSize);
        icon.BackSideObject = back.AddIcon("Object", "star", size: IconSize * 0.55f);

        root.Add<SkyObjectCaption>(it =>
        {
            (it.Anchor, it.Font, it.IsSimple, it.CharacterSizeTag) = ([MIN_SIDE, MIN_SIDE], InterfaceFonts.Regular, true, "SkyNameSize");
            (it.Icon, it.UsualMaterial, it.MaterialForAR) =
                (icon, Resources.Load<Material>("Materials/Caption"), Resources.Load<Material>("Materials/CaptionOverCamera"));
        });
    }

    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var names = new SceneObject("Captions") { Layer = SkyLayers.SkyNames };
        names.Add<CaptionsScript>(it => it.CaptionTemplate = Resources.Load<Template>(Caption));
        yield return null;

        var sides = new SceneObject("WorldSides") { Layer = SkyLayers.Solar };
        sides.Add<WorldSideLabels>(it => it.LabelTemplate = Resources.Load<Template>(Label));
    }
}
