/*
 * Builds two panels as trees of scene objects and hands their parts to the components. Intro makes
 * three pages through AddPage and the last through AddHints, then ties them to one IntroPanel;
 * LocationChecker makes a single location page with the same helper. Children come first and the
 * page or panel component last, since it takes references to them. Depth is local z, where less is
 * nearer to the viewer: the touch block at -20 lies before the samples at -10.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Hints;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The pages of the first start, and the question for a place alone.</summary>
internal static class IntroTemplates
{
    private const string Panels = "Templates/Panels/";
    private const float Border = 20;
    private const float ButtonHeight = 40;

    [Resource(Panels + nameof(IntroPanel))]
    private static void Intro(SceneObject root)
    {
        AddSurface(root);
        var location = AddPage<IntroPageLocation>(root, "place", "place");
        var notification = AddPage<IntroPageNotification>(root, "notices", "moon");
        var tracking = AddPage<IntroPageAppTracking>(root, "tracking", "place");
        var hints = AddHints(root);
        // IntroPanel turns on the one page that is due when it opens; until then none may show.
        foreach (var page in new IntroPage[] { location, notification, tracking, hints })
            page.SceneObject.Active = false;

        // Nearest to the viewer: it gets the touches before all pages.
        var block = new SceneObject("block", root) { LocalPosition = new(0, 0, -20) }
            .Add<Control>(it => (it.Anchor, it.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true));
        block.SceneObject.Active = false;
        var animator = root.Add<IntroAnimator>(it => it.BlockPanel = block);
        root.Add<IntroPanel>(panel =>
        {
            (panel.Anchor, panel.MouseControl, panel.Animator) = ([BOTH_SIDE, BOTH_SIDE], true, animator);
            (panel.LocationPage, panel.NotificationPage, panel.AppTrackingPage, panel.HintsPage) = (location, notification, tracking, hints);
        });
    }

    [Resource(Panels + nameof(LocationCheckerPanel))]
    private static void LocationChecker(SceneObject root)
    {
        AddSurface(root);
        var page = AddPage<IntroPageLocation>(root, "place", "place");
        root.Add<LocationCheckerPanel>(panel => (panel.Anchor, panel.MouseControl, panel.PageLocation) = ([BOTH_SIDE, BOTH_SIDE], true, page));
    }

    private static void AddSurface(SceneObject root) => root.AddFilling<Sprite>("surface", surface =>
    {
        surface.ShowPlain();
        surface.ColorTag = "PanelColor";
    });

    /// <summary>
    /// Picture and content are siblings under the page's object, so borders set on the content
    /// don't move the picture. The picture's name is only stored here.
    /// </summary>
    private static T AddPage<T>(SceneObject root, string name, string picture) where T : IntroPage, new()
    {
        var home = new SceneObject(name, root);
        var image = new SceneObject("picture", home).Add<MaskedSprite>(ShowRound);
        var content = new SceneObject("content", home).Add<Control>();
        var (title, subtitle) = AddTitles(content.SceneObject);
        var description = content.SceneObject.AddText("description", "", before: Grow);
        var (first, second) = (AddButton(content.SceneObject, "Button"), AddButton(content.SceneObject, "QuietButton"));
        return home.Add<T>(page =>
        {
            SetSpaces(page);
            (page.Content, page.Title, page.Subtitle, page.Description) = (content, title, subtitle, description);
            (page.Image, page.ImageName, page.FirstButton, page.SecondButton) = (image, picture, first, second);
        });
    }

    /// <summary>
    /// Common to both kinds of page; AddHints overwrites WidestText and DescriptionBorder, so it
    /// has to call this first. The f in 9 / 16f matters: as whole numbers the ratio would be 0
    /// instead of 0.5625.
    /// </summary>
    private static void SetSpaces(IntroPage page)
    {
        page.Anchor = [BOTH_SIDE, BOTH_SIDE];
        (page.ContentBorder, page.DescriptionBorder, page.OffsetFromCenter, page.IndentForSmallScreens) = (Border, Border, 20, 8);
        (page.TitleUpperOffset, page.SubtitleUpperOffset, page.ImageUpperOffsetInPortrait) = (20, 4, 20);
        (page.FirstButtonBottomOffset, page.SecondButtonBottomOffset, page.ButtonWidth) = (8, 20, 320);
        (page.ImageRatio, page.HorizontalRatio, page.WidestText) = (9 / 16f, 0.5f, 440);
    }

    /// <summary>
    /// Both texts grow with their lines, and IntroPageHints.Place relies on that: it sets the
    /// title's width, then reads its height to put the subtitle below. A title that wraps thus
    /// pushes down what follows.
    /// </summary>
    private static (SpriteText, SpriteText) AddTitles(SceneObject content) => (
        content.AddText("title", "", sizeTag: "HeadlineSize", before: text =>
        {
            Grow(text);
            text.Font = InterfaceFonts.Bold;
        }),
        content.AddText("subtitle", "", "SecondaryTextColor", before: Grow));

    /// <summary>As high as its lines.</summary>
    private static void Grow(SpriteText text) => (text.Anchor, text.Multiline, text.HasVerticalLimit) = ([BOTH_SIDE, MAX_SIDE], true, false);

    /// <summary>
    /// The ! checks nothing: if the template or its ButtonDisabled isn't found, the next use of the
    /// null throws while the panel is being built.
    /// </summary>
    private static Button AddButton(SceneObject content, string template)
    {
        var button = Resources.Load<Template>("Templates/Interface/" + template)!.Create(content).Get<ButtonDisabled>()!;
        (button.Anchor, button.DesignSize) = ([MIN_SIDE, MIN_SIDE], new(320, ButtonHeight));
        return button;
    }

    /// <summary>Corners of 16, whatever the size: the shape of that name is the mask.</summary>
    private static void ShowRound(MaskedSprite sprite)
    {
        const float Corner = 16;
        sprite.ShowShape("round-16");
        // ShowShape has just filled the UV fields with the shape's place in its texture. They go
        // to the mask before the lines below overwrite them; in the other order the mask would
        // span the whole texture.
        sprite.MaskUvLeft = sprite.UvLeft;
        sprite.MaskUvTop = sprite.UvTop;
        sprite.MaskUvWidth = sprite.UvWidth;
        sprite.MaskUvHeight = sprite.UvHeight;
        sprite.MaskUvSize = sprite.UvSize;
        (sprite.MaskBorderLeft, sprite.MaskBorderRight, sprite.MaskBorderTop, sprite.MaskBorderBottom) = (Corner, Corner, Corner, Corner);
        sprite.UvLeft = 0;
        sprite.UvTop = 0;
        sprite.UvWidth = 1;
        sprite.UvHeight = 1;
        sprite.UvSize = Vector2.One;
        sprite.Borders = 0;
        // The copied UVs point into this texture, so it has to be the one that holds round-16.
        sprite.SetMaskTexture(Resources.Load<Texture>("Textures/Interface/icons@2"));
        (sprite.Material, sprite.ColorTag) = (Resources.Load<Material>("Materials/Interface/masked"), "PictureColor");
    }

    private static IntroPageHints AddHints(SceneObject root)
    {
        // Not applied to the button, whose size comes from its template; it only reserves room for
        // it in the sums below, so the two have to agree.
        const float CloseSize = 40;
        var home = new SceneObject("hints", root);
        var content = home.AddFilling<Control>("content");
        var (title, subtitle) = AddTitles(content.SceneObject);
        var sheet = AddSheet(content.SceneObject);
        // Button and word hang on the page, not on the content, whose side borders grow with the
        // window; so they keep to the page's corner.
        var close = Resources.Load<Template>("Templates/Interface/IconButton")!.Create(home).Get<ButtonDisabled>()!;
        (close.Anchor, close.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(Border));
        foreach (var look in close.SceneObject.Children)
            look.Find("icon")?.Get<Sprite>()?.ShowIcon("close");
        var word = home.AddFilling<Control>("word", it => (it.Anchor, it.DesignSize, it.BorderMax) =
            ([MAX_SIDE, MAX_SIDE], new(120, CloseSize), new(Border + CloseSize + 8, Border)));
        var wordText = word.SceneObject.AddText("text", "", "SecondaryTextColor",
            before: text => (text.HorizontalAlignment, text.MinCharacterSize) = (HorizontalAlignment.Right, 13));
        return home.Add<IntroPageHints>(page =>
        {
            // The titles end where the word begins. The word starts 20 + 40 + 8 = 68 from the
            // right and is 120 wide, so it reaches 188; the content is inset by at least 20 and
            // the titles by 40 + 128 = 168 more, which makes 188 again.
            SetSpaces(page);
            (page.WidestText, page.TitlesSideOffsetInPortrait, page.DescriptionBorder) = (640, (int)CloseSize + 128, 12);
            (page.Content, page.Title, page.Subtitle, page.MainContent) = (content, title, subtitle, sheet);
            (page.CloseButton, page.CloseButtonHintContainer, page.CloseButtonHintText) = (close, word, wordText);
        });
    }

    private static HintsSheetControl AddSheet(SceneObject content)
    {
        var home = new SceneObject("sheet", content);
        var group = home.AddFilling<VerticalGroup>("samples");

        // Some of what the samples consist of lies behind them, and must not get behind the panel.
        group.SceneObject.LocalPosition = new(0, 0, -10);
        // CENTER leaves a sample its own width, while BOTH_SIDE stretches the cell across the
        // sheet.
        var (machineRoom, machine, machineHint) = AddSample<TimeMachine>(group.SceneObject, "Templates/TimeMachine/MainScreen", CENTER);
        var (cellRoom, cell, cellHint) = AddSample<ObjectCell>(group.SceneObject, "Templates/Rows/ObjectCell", BOTH_SIDE);
        var (buttonRoom, button, buttonHint) = AddSample<FloatingButton>(group.SceneObject, "Templates/MainScreen/FloatingButton", CENTER);
        var (barRoom, bar, barHint) = AddSample<MainButtonsBar>(group.SceneObject, "Templates/MainScreen/ButtonsBar", CENTER);
        cell.Separator!.SceneObject.Active = false;
        // Behind the cell by 1, yet still before the panel, since the group stands at -10.
        cell.SceneObject.AddShape("card", "round-16", "CardColor").SceneObject.LocalPosition = new(0, 0, 1);
        // The fitters are stacked, not the samples, because they count the sentence in their
        // height: in the roomy layout the time machine gets 10 + 40 + 10 = 60 points more.
        group.Controls = [machineRoom, cellRoom, buttonRoom, barRoom];
        return home.Add<HintsSheetControl>(sheet =>
        {
            sheet.Anchor = [BOTH_SIDE, BOTH_SIDE];
            (sheet.TimeMachineFitter, sheet.TimeMachine, sheet.TimeMachineHint) = (machineRoom, machine, machineHint);
            (sheet.ObjectCellFitter, sheet.ObjectCell, sheet.ObjectCellHint) = (cellRoom, cell, cellHint);
            (sheet.FloatingButtonFitter, sheet.FloatingButton, sheet.FloatingButtonHint) = (buttonRoom, button, buttonHint);
            (sheet.MainButtonsBarFitter, sheet.MainButtonsBar, sheet.MainButtonsBarHint) = (barRoom, bar, barHint);
        });
    }

    /// <summary>A control of the main screen with room for a sentence below it.</summary>
    private static (ContentFitter, T, TextBlock) AddSample<T>(SceneObject group, string template, AnchorRule side) where T : Control
    {
        var home = new SceneObject(typeof(T).Name, group);
        var sample = Resources.Load<Template>(template)!.Create(home).Get<T>()!;
        (sample.Anchor, sample.BorderMin, sample.BorderMax) = ([side, MAX_SIDE], default, default);
        var hint = new SceneObject("hint", home);
        var text = hint.AddText("text", "", "SecondaryTextColor", before: it =>
        {
            it.Anchor = [BOTH_SIDE, MAX_SIDE];
            it.Multiline = true;
            it.ShouldResizeToFit = true;
            it.HorizontalAlignment = HorizontalAlignment.Center;
            // HintsSheetControl reserves CompactText, 36, for two lines of this smallest size, so
            // the two change together.
            it.MinCharacterSize = 13;
        });
        var block = hint.Add<TextBlock>(it => (it.Anchor, it.Caption, it.MaxWidth) = ([BOTH_SIDE, MAX_SIDE], text, 560));
        // With a sample 100 high and a Border of 60 in height, the fitter makes itself 160 high
        // and puts the caption 100 below its top.
        var fitter = home.Add<ContentFitter>(it => (it.Anchor, it.MainControl, it.Caption) = ([BOTH_SIDE, MAX_SIDE], sample, block));
        return (fitter, sample, block);
    }
}
