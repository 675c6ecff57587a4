/*
 * Builds the objects of the photo editor: the ground, the photo with the mask painter and the
 * waiting message on it, the bar above and the settings below. Build makes these parts first, then
 * adds the PhotoEditorTab to the root and hands them over. What is set here is partly a starting
 * state, since PhotoEditorTab.OnLayout moves the photo, the bar and the settings during the
 * transition. The parts share AddButton, AddLooks and AddGround for what they have in common.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>How a photo is edited.</summary>
internal static class PhotoEditorTemplates
{
    /// <summary>
    /// OnLayout reads BarHeight back as Buttons.DesignSize.Y and takes it from the photo's room.
    /// ValueWidth is both the width of a slider's number and the space the slider leaves for it.
    /// </summary>
    private const float BarHeight = 52, ButtonSize = 40, ValueWidth = 72;

    // Before the bars of the viewer, from which it comes; its own bars before the photo.
    private const float EditorZ = -40, BarZ = -20;

    // Of the pictures of a slider, which begins so far inside.
    private const float SliderInset = 14;

    [Resource("Templates/Photos/Editor")]
    private static void Build(SceneObject root)
    {
        root.LocalPosition = new(0, 0, EditorZ);
        var ground = AddGround(root, "BackgroundColor");
        // Anchored at the lower left, because OnLayout gives the photo's size as DesignSize and
        // its lower left corner as BorderMin.
        var picture = new SceneObject("photo", root).Add<EditedPhotoSprite>(it =>
            (it.Anchor, it.MouseControl, it.Material, it.ColorTag) =
                ([MIN_SIDE, MIN_SIDE], true, Resources.Load<Material>("Materials/Interface/picture"), "PictureColor"));
        // Children of the photo, not of the root, so that they go with it when OnLayout moves it.
        var (painter, wait) = (AddPainter(picture.SceneObject), AddWait(picture.SceneObject));
        var (settings, buttons) = (AddSettings(root), AddBar(root));
        // Comes last, when the parts exist: PhotoEditorTab declares them as null! and uses them
        // from OnCreate on without a check.
        root.Add<PhotoEditorTab>(it =>
        {
            (it.Anchor, it.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true);
            it.Ground = ground;
            it.Picture = picture;
            it.Painter = painter;
            it.AiMaskWait = wait;
            it.Settings = settings;
            it.Buttons = buttons;
        });
    }

    /// <summary>One of the settings of a group.</summary>
    [Resource("Templates/Photos/EditorSetting")]
    private static void Setting(SceneObject root) => AddLooks(root, "more", 10, isFilled: false, it => it.Anchor = [MIN_SIDE, BOTH_SIDE]);

    /// <summary>
    /// AddPainter loads this by its path for both layers, so the path must change there too.
    /// </summary>
    [Resource("Materials/Photos/sky-mask")]
    private static Material SkyMask() => new(Shader.Find("sky-mask"));

    private static SkyMaskPainter AddPainter(SceneObject picture)
    {
        // Inactive until there is something to paint. At -1 it lies before the photo, and the
        // waiting message at -2 lies before both.
        var home = new SceneObject("mask", picture) { Active = false, LocalPosition = new(0, 0, -1) };
        var landscape = home.AddFilling<Sprite>("landscape", it => it.Material = Resources.Load<Material>("Materials/Photos/sky-mask"));
        var veil = home.AddFilling<Sprite>("veil", it =>
        {
            it.Material = Resources.Load<Material>("Materials/Photos/sky-mask");
            it.ColorTag = "AccentColor";
            it.UvSize = new(1);
            it.UvWidth = 1;
            it.UvHeight = 1;
        });
        return home.Add<SkyMaskPainter>(it => (it.Anchor, it.MouseControl, it.Landscape, it.Veil) = ([BOTH_SIDE, BOTH_SIDE], true, landscape, veil));
    }

    private static AiMaskWaitControl AddWait(SceneObject picture)
    {
        const float Inside = 24;
        var home = new SceneObject("wait", picture) { Active = false, LocalPosition = new(0, 0, -2) };
        home.AddShape("surface", "round-16", "DialogColor");
        // The right border leaves out the 56 of the percentage besides the margin: of a width of
        // 360 the message gets 360 - 24 - 80 = 256, and ends where the number begins.
        home.AddText("message", "%%PHOTO_VIEW_EDITOR_TAB_AR_AI_SKY_MASK_WAIT_MESSAGE%%", before: it =>
            (it.Anchor, it.DesignSize, it.BorderMin, it.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 20), new(Inside, 0), new(Inside + 56, Inside)));
        var percent = home.AddText("percent", "", "SecondaryTextColor", before: it =>
            (it.Anchor, it.DesignSize, it.BorderMax, it.HorizontalAlignment) = ([MAX_SIDE, MAX_SIDE], new(56, 20), new(Inside), HorizontalAlignment.Right));
        var track = home.AddShape("track", "round-2", "TrackColor", Line);
        // A child of the track that starts at its left end with no width, so the line is empty at
        // first. The full length is that of the track, 360 - 2 * 24 = 312.
        var progress = track.SceneObject.AddShape("progress", "round-2", "AccentColor", it => (it.Anchor, it.DesignSize) = ([MIN_SIDE, CENTER], new(0, 4)));
        // The height of 88 is the sum of the margin of 24, the text of 20, a gap of 16, the track
        // of 4 and the lower margin of 24.
        return home.Add<AiMaskWaitControl>(it =>
        {
            (it.DesignSize, it.MouseControl) = (new(360, 88), true);
            (it.Track, it.Progress, it.Percent) = (track, progress, percent);
        });

        static void Line(Control it) =>
            (it.Anchor, it.DesignSize, it.BorderMin, it.BorderMax) = ([BOTH_SIDE, MIN_SIDE], new(0, 4), new(Inside), new(Inside, 0));
    }

    private static CacheButtons AddBar(SceneObject root)
    {
        var bar = new SceneObject("bar", root) { LocalPosition = new(0, 0, BarZ) };
        AddGround(bar, "PanelColor");
        var back = AddButton<ButtonDisabled>(bar, "back", "QuietButton", it => it.Anchor = [MIN_SIDE, CENTER]);
        var (undo, redo) = (AddIcon("undo"), AddIcon("redo"));
        var title = bar.AddText("title", "%%PHOTO_VIEW_EDITOR_TAB_TITLE%%", "TextColor", "TitleSize", it =>
            (it.Font, it.HorizontalAlignment, it.MinCharacterSize) = (InterfaceFonts.Bold, HorizontalAlignment.Center, 13));
        var save = AddButton<ButtonDisabled>(bar, "save", "Button", it => it.Anchor = [MAX_SIDE, CENTER]);
        TextRow.Join(back, save);
        return bar.Add<CacheButtons>(it =>
        {
            (it.Anchor, it.DesignSize, it.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, BarHeight), true);
            it.Back = back;
            it.Undo = undo;
            it.Redo = redo;
            it.Title = title;
            it.Save = save;
        });

        // The name serves twice, for the object and for its picture.
        ButtonDisabled AddIcon(string icon)
        {
            var button = new SceneObject(icon, bar);
            button.AddIconLooks(icon);
            return button.Add<ButtonDisabled>(it =>
                (it.Anchor, it.DesignSize, it.MouseControl) = ([MIN_SIDE, CENTER], new(ButtonSize), true));
        }
    }

    private static MetadataSettings AddSettings(SceneObject root)
    {
        var home = new SceneObject("settings", root) { LocalPosition = new(0, 0, BarZ) };
        AddGround(home, "PanelColor");
        // MetadataSettings gets the tiles as a plain array in this order, so moving a name here
        // moves its index there.
        var tiles = Array.ConvertAll(["constellation", "sky", "tools", "camera-view", "analemma"],
            icon => AddLooks(new(icon, home), icon, 32, isFilled: true, it => it.Anchor = [MIN_SIDE, CENTER]));
        TextRow.Join(tiles);
        var category = home.AddFilling<Control>("category", it => it.Anchor = [MAX_SIDE, BOTH_SIDE]).SceneObject;
        var list = new SceneObject("list", category).Add<MetadataSettingsList>(it =>
            (it.Anchor, it.DesignSize, it.Dimension, it.FloatingHeader) =
                ([BOTH_SIDE, MAX_SIDE], new(0, MetadataSettings.RowHeight), ListControl.Horizontal, false));
        // The choices, the slider's line and the message all take the strip that Row describes,
        // and would cover one another if shown together.
        var choices = AddButton<AnimatedTabControl>(category, "choices", "Tabs", Row);
        var line = new SceneObject("slider", category).Add<Control>(Row).SceneObject;
        // The slider reaches beyond its line by the inset, so that its pictures begin at the edge.
        // On a line of 300 it goes from -14 to 242, its pictures from 0 to 228, and the value
        // fills the last 72.
        var slider = AddButton<Slider>(line, "slider", "Slider", it =>
            (it.Anchor, it.BorderMin, it.BorderMax) = ([BOTH_SIDE, CENTER], new(-SliderInset, 0), new(ValueWidth - SliderInset, 0)));
        var value = line.AddText("value", "", before: it =>
            (it.Anchor, it.DesignSize, it.HorizontalAlignment, it.MinCharacterSize) =
                ([MAX_SIDE, BOTH_SIDE], new(ValueWidth, 0), HorizontalAlignment.Right, 13));
        var message = category.AddText("message", "%%PHOTO_VIEW_EDITOR_TAB_DISABLED_SETTING_TEXT%%", "SecondaryTextColor", "CaptionSize", it =>
        {
            Row(it);
            it.Multiline = true;
        });
        var (reset, apply) =
            (AddButton<ButtonDisabled>(category, "reset", "QuietButton", Corner), AddButton<ButtonDisabled>(category, "apply", "QuietButton", Corner));
        // No height is given, because OnLayout sets it for an upright or a wide screen, together
        // with the border that slides the panel in.
        return home.Add<MetadataSettings>(it =>
        {
            (it.Anchor, it.MouseControl) = ([BOTH_SIDE, MIN_SIDE], true);
            (it.Tiles, it.Category, it.List, it.Choices) = (tiles, category.Get<Control>()!, list, choices);
            it.Slider = slider;
            it.Value = value;
            it.Message = message;
            it.Reset = reset;
            it.Apply = apply;
        });

        static void Row(Control it) => (it.Anchor, it.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, MetadataSettings.ChoicesHeight));
        static void Corner(Control it) => it.Anchor = [MIN_SIDE, MAX_SIDE];
    }

    /// <summary>An icon over a word, in four looks.</summary>
    private static MetadataSettingsButton AddLooks(SceneObject home, string icon, float top, bool isFilled, Action<MetadataSettingsButton> before)
    {
        // Each look is a whole child with its own icon and title, so a button's text has to be set
        // in all four.
        foreach (var (name, ground, iconColor, textColor) in new[]
        {
            ("normal", isFilled ? "CardColor" : "", "IconColor", "TextColor"), ("pressed", "ButtonPressedColor", "IconColor", "TextColor"),
            ("selected", "ButtonColor", "AccentColor", "TextColor"), ("disabled", isFilled ? "CardColor" : "", "DisabledColor", "DisabledColor"),
        })
        {
            // Without a color there is no shape, only an empty control that holds the icon and the
            // title. A button that isn't filled so has a ground only while pressed or selected.
            var look = ground.Length > 0 ? home.AddShape(name, "round-8", ground).SceneObject : home.AddFilling<Control>(name).SceneObject;
            look.AddIcon("icon", icon, iconColor, before: it => (it.Anchor, it.BorderMax) = ([CENTER, MAX_SIDE], new(0, top)));
            look.AddText("title", "", textColor, "CaptionSize", it =>
            {
                it.Anchor = [BOTH_SIDE, MAX_SIDE];
                it.DesignSize = new(0, 18);
                it.BorderMin = new(2, 0);
                // The title keeps 28 below the top of the icon. With a top of 10 it goes from 38
                // to 56, with 32 from 60 to 78.
                it.BorderMax = new(2, top + 28);
                it.HorizontalAlignment = HorizontalAlignment.Center;
                it.MinCharacterSize = 10;
            });
        }

        return home.Add<MetadataSettingsButton>(it =>
        {
            it.MouseControl = true;
            // Runs after the common values, so a caller can replace them.
            before(it);
        });
    }

    /// <summary>
    /// The template must carry a T, as the result of Get is used unchecked. Here the callback runs
    /// on a component that the template has already made, so it changes the template's values and
    /// needs to set only what differs.
    /// </summary>
    private static T AddButton<T>(SceneObject parent, string name, string template, Action<T> before) where T : Control
    {
        var made = Resources.Load<Template>("Templates/Interface/" + template)!.Create(parent);
        made.Name = name;
        before(made.Get<T>()!);
        return made.Get<T>()!;
    }

    /// <summary>
    /// The result matters only for the editor's own ground, which OnLayout fades in through Alpha;
    /// the bar and the settings leave it unused.
    /// </summary>
    private static Control AddGround(SceneObject parent, string colorTag) => parent.AddFilling<Sprite>("ground", ground =>
    {
        ground.ShowPlain();
        ground.ColorTag = colorTag;
    });
}
