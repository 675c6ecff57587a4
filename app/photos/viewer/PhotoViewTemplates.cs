/*
 * Builds the object tree of the photo viewer in code and hands its parts to the components that
 * work with them. Build is the entry: it makes the transition, then the picture tab with strip,
 * message, info line and bars, and last the PhotoView that holds both. Parts are made before their
 * owner, whose properties are set in the callback of Add. Sizes and anchors given here are the
 * resting layout; PhotoPictureTab and PhotoPictureTabButtons move borders later in OnLayout.
 */
using Ostrel.Interface.Gallery;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>How single photos are shown.</summary>
internal static class PhotoViewTemplates
{
    private const float Margin = 20, ButtonSize = 40, BarHeight = 56, InfoHeight = 64, HintWidth = 240;

    // In front of the photo; the line behind the bar from which it comes.
    private const float InfoZ = -10, BarZ = -20;

    /// <summary>
    /// The key contains the class name, so renaming PhotoView changes the path under which the
    /// template is found.
    /// </summary>
    [Resource("Templates/Panels/" + nameof(PhotoView))]
    private static void Build(SceneObject root)
    {
        AddGround(root, "BackgroundColor");
        // One controller for the panel and the picture tab; PhotoView passes the same one on to
        // the editor, so that they move together.
        var transition = root.Add<PhotoViewTransitionAnimationController>();
        var tab = AddPictureTab(root, transition);
        root.Add<PhotoView>(panel =>
        {
            (panel.Anchor, panel.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true);
            (panel.Transition, panel.PictureTab) = (transition, tab);
        });
    }

    private static PhotoPictureTab AddPictureTab(SceneObject root, PhotoViewTransitionAnimationController transition)
    {
        var home = new SceneObject("picture", root);
        var photos = home.Add<PhotoViewImagesManager>();
        var strip = AddStrip(home, photos);
        var message = home.AddFilling<Control>("message", it => (it.Anchor, it.DesignSize) = ([CENTER, CENTER], new(HintWidth, 100)));
        message.SceneObject.AddIcon("icon", "photo", "SecondaryTextColor", before: icon => icon.Anchor = [CENTER, MAX_SIDE]);
        // Begins 36 below the upper edge, under the icon, and with its height of 64 ends at the
        // lower edge of the message, which is 100 high.
        var text = message.SceneObject.AddText("text", "", "SecondaryTextColor", "CaptionSize", it =>
        {
            it.Multiline = true;
            it.HorizontalAlignment = HorizontalAlignment.Center;
            it.Anchor = [BOTH_SIDE, MAX_SIDE];
            it.DesignSize = new(0, 64);
            it.BorderMax = new(0, 36);
        });
        var info = AddInfo(home);
        var (top, row, title, button) = AddTopBar(home);
        var (bottom, buttons) = AddBottomBar(home);
        // Comes last, because the tab's OnCreate and layout use the strip, the title, the buttons
        // and the bars without checking for null.
        return home.Add<PhotoPictureTab>(tab =>
        {
            (tab.Anchor, tab.Transition, tab.ImagesManager, tab.Strip) = ([BOTH_SIDE, BOTH_SIDE], transition, photos, strip);
            tab.TopBar = top;
            tab.TitleRow = row;
            tab.Title = title;
            tab.InfoButton = button;
            tab.Info = info;
            (tab.BottomBar, tab.Buttons, tab.Message, tab.MessageText) = (bottom, buttons, message, text);
        });
    }

    private static FullscreenPicture AddStrip(SceneObject home, PhotoViewImagesManager photos)
    {
        var strip = new SceneObject("strip", home);
        // The photo shown and its neighbours on both sides. PhotoViewImagesManager counts on three
        // cells in the size of its cache.
        var cells = new GridSpritePicture[3];
        for (var i = 0; i < cells.Length; i++)
        {
            var cell = new SceneObject($"photo {i}", strip);
            // The picture is a child of its cell: the cell takes the mouse and carries the fitting
            // mode, the sprite only shows the texture.
            var image = new SceneObject("image", cell).Add<Sprite>(sprite =>
            {
                (sprite.Material, sprite.ColorTag) = (Resources.Load<Material>("Materials/Interface/picture"), "PictureColor");
                (sprite.UvWidth, sprite.UvHeight) = (1, 1);
            });
            cells[i] = cell.Add<GridSpritePicture>(it =>
                (it.Anchor, it.MouseControl, it.Image, it.ScaleMode) = ([MIN_SIDE, CENTER], true, image, ScaleMode.ASPECT_FIT));
        }

        return strip.Add<FullscreenPicture>(it =>
        {
            (it.Anchor, it.MouseControl, it.ImagesManager) = ([BOTH_SIDE, BOTH_SIDE], true, photos);
            (it.PreviousPicture, it.CurrentPicture, it.NextPicture) = (cells[0], cells[1], cells[2]);
        });
    }

    private static (Control Bar, Control Row, SpriteText Title, Button Info) AddTopBar(SceneObject home)
    {
        // The bar is higher than its title row by ContentTop. Title and button stand at its lower
        // edge, so that this part above them stays free.
        var bar = AddBar(home, "top", PanelParts.ContentTop + PanelParts.TitleRow, MAX_SIDE);
        // PhotoPictureTab narrows this row to the half with the controls in landscape, while the
        // bar and its ground keep the whole width.
        var row = bar.SceneObject.AddFilling<Control>("row");
        var title = row.SceneObject.AddText("title", "", "TextColor", "TitleSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MIN_SIDE];
            text.DesignSize = new(0, PanelParts.TitleRow);
            text.BorderMin = new(Margin, 0);
            // Leaves 60 free at the right. The info button takes the part from 12 to 52 there, so
            // 8 remain between it and the title.
            text.BorderMax = new(Margin + ButtonSize, 0);
        });
        // Centred in the title row by its lower border: a row 56 high would give (56 - 40) / 2 =
        // 8.
        var info = AddButton(row.SceneObject, "info", "info");
        (info.Anchor, info.BorderMin, info.BorderMax) = ([MAX_SIDE, MIN_SIDE], new(0, (PanelParts.TitleRow - ButtonSize) / 2), new(12, 0));
        return (bar, row, title, info);
    }

    private static (Control Bar, PhotoPictureTabButtons Buttons) AddBottomBar(SceneObject home)
    {
        var bar = AddBar(home, "bottom", BarHeight, MIN_SIDE);
        // The order in which the buttons are made doesn't matter here, as PhotoPictureTabButtons
        // sets their left borders.
        var row = new SceneObject("buttons", bar.SceneObject);
        var (share, edit, copy, delete) =
            (AddButton(row, "share", "share"), AddButton(row, "edit", "edit"), AddButton(row, "copy", "copy"), AddButton(row, "delete", "delete"));
        var (on, off) = (AddButton(row, "favorite", "star-on", "AccentColor"), AddButton(row, "no favorite", "star"));
        // The two stars share a place, so one has to be off from the start, until LikeOn chooses
        // for the first photo.
        on.SceneObject.Active = false;
        return (bar, row.Add<PhotoPictureTabButtons>(it =>
        {
            it.Anchor = [BOTH_SIDE, BOTH_SIDE];
            it.Share = share;
            it.LikeOnButton = on;
            it.LikeOffButton = off;
            it.Edit = edit;
            it.Duplicate = copy;
            it.Delete = delete;
        }));
    }

    private static PhotoInfoControl AddInfo(SceneObject home)
    {
        // Starts switched off; the layout of PhotoPictureTab turns it on while it is open or
        // moving. Its depth lies between the photo at 0 and the bars at -20, so it can slide out
        // from behind the top bar.
        var line = new SceneObject("info", home) { Active = false, LocalPosition = new(0, 0, InfoZ) };
        AddGround(line, "HeaderColor");
        // A row of its own, so that the texts can be kept to one half while the ground stays as
        // wide as the window.
        var row = line.AddFilling<Control>("row");
        // Within the height of 64 the place reaches from 10 to 32 and the date from 36 to 54,
        // which leaves 10 free above and below.
        var place = AddLine("place", "TextColor", "TextSize", 10, 22);
        var date = AddLine("date", "SecondaryTextColor", "CaptionSize", 36, 18);
        var sky = AddButton(row.SceneObject, "sky", "view-in-sky");
        (sky.Anchor, sky.BorderMax) = ([MAX_SIDE, CENTER], new(12, 0));
        return line.Add<PhotoInfoControl>(it =>
        {
            (it.Anchor, it.DesignSize, it.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, InfoHeight), true);
            (it.Row, it.LocationText, it.DateText, it.InSkyButton) = (row, place, date, sky);
        });

        // Top counts from the upper edge of the line. The right border of 60 keeps long texts
        // clear of the sky button.
        SpriteText AddLine(string name, string color, string size, float top, float height) => row.SceneObject.AddText(name, "", color, size, text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) =
                ([BOTH_SIDE, MAX_SIDE], new(0, height), new(Margin, 0), new(Margin + ButtonSize, top)));
    }

    /// <summary>
    /// The edge is MAX_SIDE for the top and MIN_SIDE for the bottom. PhotoPictureTab pushes the bar
    /// out over that edge with a negative border, so the border has to be 0 at rest.
    /// </summary>
    private static Control AddBar(SceneObject home, string name, float height, AnchorRule edge)
    {
        var bar = new SceneObject(name, home) { LocalPosition = new(0, 0, BarZ) };
        AddGround(bar, "HeaderColor");
        return bar.Add<Control>(it => (it.Anchor, it.DesignSize, it.MouseControl) = ([BOTH_SIDE, edge], new(0, height), true));
    }

    /// <summary>
    /// Gives the parent a plain background that fills it, coloured by tag.
    /// </summary>
    private static void AddGround(SceneObject parent, string colorTag) => parent.AddFilling<Sprite>("ground", ground =>
    {
        ground.ShowPlain();
        ground.ColorTag = colorTag;
    });

    private static Button AddButton(SceneObject parent, string name, string icon, string colorTag = "IconColor")
    {
        var button = new SceneObject(name, parent);
        button.AddIconLooks(icon, colorTag);
        // Square, and anchored to the left, which PhotoPictureTabButtons needs because it sets the
        // distance from that side. Callers that want another place change the anchor afterwards.
        return button.Add<ButtonDisabled>(it => (it.Anchor, it.DesignSize, it.MouseControl) = ([MIN_SIDE, CENTER], new(ButtonSize), true));
    }
}
