using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The small parts of which templates are made. Each is a new child object with its control.</summary>
public static class TemplateParts
{
    // The middle of a shape, which is stretched, is this wide.
    private const float ShapeMiddle = 4;

    /// <summary>A control that fills its parent.</summary>
    public static T AddFilling<T>(this SceneObject parent, string name, Action<T>? before = null) where T : Control, new() =>
        new SceneObject(name, parent).Add<T>(control =>
    {
        control.Anchor = [BOTH_SIDE, BOTH_SIDE];
        before?.Invoke(control);
    });

    /// <summary>A shape such as "round-8" that fills its parent and keeps its corners.</summary>
    public static Sprite9 AddShape(this SceneObject parent, string name, string shape, string colorTag, Action<Sprite9>? before = null) =>
        parent.AddFilling<Sprite9>(name, sprite =>
    {
        sprite.ShowShape(shape);
        (sprite.ColorTag, sprite.RoundPixel) = (colorTag, true);
        before?.Invoke(sprite);
    });

    /// <summary>An icon in the middle of its parent.</summary>
    public static Sprite AddIcon(this SceneObject parent, string name, string icon,
        string colorTag = "IconColor", float size = 24, Action<Sprite>? before = null) =>
        new SceneObject(name, parent).Add<Sprite>(sprite =>
        {
            sprite.ShowIcon(icon);
            (sprite.DesignSize, sprite.ColorTag, sprite.RoundPixel) = (new(size), colorTag, true);
            before?.Invoke(sprite);
        });

    /// <summary>A text that fills its parent.</summary>
    public static SpriteText AddText(this SceneObject parent, string name, string text,
        string colorTag = "TextColor", string sizeTag = "TextSize", Action<SpriteText>? before = null) =>
        parent.AddFilling<SpriteText>(name, control =>
        {
            (control.Font, control.Text, control.ColorTag, control.CharacterSizeTag) = (InterfaceFonts.Regular, text, colorTag, sizeTag);
            before?.Invoke(control);
        });

    /// <summary>A thin line along an edge of the parent.</summary>
    public static Sprite AddLine(this SceneObject parent, string name, AnchorRule edge = MIN_SIDE, float inset = 0) =>
        new SceneObject(name, parent).Add<Sprite>(line =>
    {
        line.ShowPlain();
        (line.Anchor, line.DesignSize, line.BorderMin, line.BorderMax) = ([BOTH_SIDE, edge], new(0, 1), new(inset, 0), new(inset, 0));
        (line.ColorTag, line.RoundPixel) = ("SeparatorColor", true);
    });

    /// <summary>The surface of what floats on the sky, with its frame and its shadow. It stands behind all else in its parent.</summary>
    /// <param name="corners">Radius of the corners: the shapes "round" and "frame" of this size.</param>
    public static void AddFloatingSurface(this SceneObject parent, int corners = 16)
    {
        // So far the shadow reaches beyond the surface.
        const float Reach = 16;
        const float Behind = 5;
        parent.AddShape("shadow", "shadow", "ShadowColor", shadow => (shadow.BorderMin, shadow.BorderMax) = (new(-Reach), new(-Reach)))
            .SceneObject.LocalPosition = new(0, 0, Behind);
        parent.AddShape("surface", $"round-{corners}", "PanelColor").SceneObject.LocalPosition = new(0, 0, Behind);
        parent.AddShape("frame", $"frame-{corners}", "FrameColor").SceneObject.LocalPosition = new(0, 0, Behind);
    }

    /// <summary>The looks of a button that is only an icon: "normal", "pressed" and "disabled".</summary>
    public static void AddIconLooks(this SceneObject root, string icon, string colorTag = "IconColor", float size = 24)
    {
        root.AddIcon("normal", icon, colorTag, size);
        root.AddShape("pressed", "round-8", "ButtonPressedColor").SceneObject.AddIcon("icon", icon, colorTag, size);
        root.AddIcon("disabled", icon, "DisabledColor", size);
    }

    /// <summary>Makes an object a panel that stands at a side, or over all: with a title bar, and under it the child "content" for what it shows.</summary>
    public static void AddPanel<T>(this SceneObject root, AnchorRule side) where T : Panel, new()
    {
        root.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            (background.ColorTag, background.MouseControl) = ("HeaderColor", true);
        });
        var content = root.AddFilling<Control>("content");
        var bar = Resources.Load<Template>("Templates/Interface/NavigationBar")!.Create(root);
        bar.Name = "bar";
        content.BorderMax = new(0, bar.Get<NavigationBar>()!.DesignSize.Y);
        root.Add<T>(panel => panel.Anchor = [side, BOTH_SIDE]);
    }

    /// <summary>Shows a shape whose corners keep their size.</summary>
    public static void ShowShape(this Sprite9 sprite, string shape)
    {
        sprite.ShowIcon(shape);
        sprite.Borders = (sprite.UvWidth - ShapeMiddle) / 2;
    }

    /// <summary>Gives every look of a button the same text; each has its own control for it, named "title".</summary>
    public static void SetTitle(this Control button, string text)
    {
        var looks = button.SceneObject.Children;
        for (var i = 0; i < looks.Count; i++)
            if (looks[i].Find("title")?.Get<SpriteText>() is { } title)
                title.Text = text;
    }

    /// <summary>A copy of a template, in the colours of the current mode. Null, reported, when there is no such template.</summary>
    public static T? Create<T>(string template, SceneObject parent, Action<T>? before = null) where T : Control
    {
        if (Resources.Load<Template>(template) is not { } found)
        {
            Log.Error($"There is no template {template}");
            return null;
        }

        var copy = found.Create(parent, made =>
        {
            if (made.Get<T>() is { } control)
                before?.Invoke(control);
        });
        UIUtils.ChangeStyleRecursively(copy, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return copy.Get<T>();
    }
}
