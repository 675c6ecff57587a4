using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The dial, and the parts of a compass view that comes without its own.</summary>
internal static class CalibrationTemplates
{
    private const string DialPath = "Templates/Calibration/Dial";
    private const float Margin = 20;

    /// <summary>Fills its parent, and is turned with all its letters.</summary>
    [Resource(DialPath)]
    private static void Dial(SceneObject root)
    {
        root.AddFilling<Sprite>("ticks", ticks =>
        {
            (ticks.Material, ticks.TextureFolder, ticks.TextureName) =
                (Resources.Load<Material>("Materials/Interface/picture"), "Textures/Interface", "compass-dial");
            (ticks.UvSize, ticks.UvWidth, ticks.UvHeight, ticks.ColorTag) = (new(1), 1, 1, "TextColor");
        });
        AddLetter(root, "COMPASS_N", [CENTER, MAX_SIDE], 0, "AccentColor");
        AddLetter(root, "COMPASS_W", [MIN_SIDE, CENTER], 90);
        AddLetter(root, "COMPASS_S", [CENTER, MIN_SIDE], 180);
        AddLetter(root, "COMPASS_E", [MAX_SIDE, CENTER], 270);
        root.Add<Control>(dial => dial.Anchor = [BOTH_SIDE, BOTH_SIDE]);
    }

    public static void AddParts(CalibrationView view)
    {
        var compass = new SceneObject("compass", view.SceneObject).Add<Control>(its => its.Anchor = [BOTH_SIDE, MAX_SIDE]);
        var root = new SceneObject("root", compass.SceneObject).Add<Control>(its => its.BorderMax = new(0, Margin));
        var angle = compass.SceneObject.AddText("angle", "", "TextColor", "HeadlineSize", text =>
            (text.HorizontalAlignment, text.Font, text.BorderMax) = (HorizontalAlignment.Center, InterfaceFonts.Bold, new(0, Margin)));
        var below = new SceneObject("description", view.SceneObject).Add<Control>(its => (its.Anchor, its.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 96)));
        var label = AddLine(below.SceneObject, "label", "SecondaryTextColor", 0, 20, false);
        var value = AddLine(below.SceneObject, "value", "TextColor", 0, 20, false);
        var text = AddLine(below.SceneObject, "text", "SecondaryTextColor", 28, 84, true);
        (view.CompassContent, view.CompassRoot, view.Angle, view.DescriptionContent) = (compass, root, angle, below);
        (view.SensorLabel, view.SensorValue, view.Description, view.CompassTemplate) = (label, value, text, Resources.Load<Template>(DialPath));
        UIUtils.ChangeStyleRecursively(view.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    private static SpriteText AddLine(SceneObject parent, string name, string color, float top, float height, bool isLong) =>
        parent.AddText(name, "", color, before: text =>
    {
        (text.Anchor, text.DesignSize, text.BorderMax, text.Multiline) = ([BOTH_SIDE, MAX_SIDE], new(0, height), new(isLong ? Margin : 0, top), isLong);
        (text.BorderMin, text.HorizontalAlignment) = (new(isLong ? Margin : 0, 0), HorizontalAlignment.Center);
        if (!isLong)
            text.TruncateMode = TruncateMode.DoNothing;
    });

    private static void AddLetter(SceneObject root, string key, AnchorRule[] anchor, float degrees, string color = "TextColor")
    {
        const float FromEdge = 36;
        var letter = root.AddText(key, $"%%{key}%%", color, "TitleSize", text =>
        {
            (text.Anchor, text.DesignSize) = (anchor, new(40));
            text.BorderMin = new(anchor[0] == MIN_SIDE ? FromEdge : 0, anchor[1] == MIN_SIDE ? FromEdge : 0);
            text.BorderMax = new(anchor[0] == MAX_SIDE ? FromEdge : 0, anchor[1] == MAX_SIDE ? FromEdge : 0);
            (text.HorizontalAlignment, text.Font) = (HorizontalAlignment.Center, InterfaceFonts.Bold);
        });
        letter.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
    }
}
