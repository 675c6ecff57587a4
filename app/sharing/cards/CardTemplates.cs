using Ostrel.Interface.Media;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The parts of which all cards for sharing are made. Lengths are pixels of a picture of 1024.</summary>
internal static class CardTemplates
{
    public const string TitleSize = "SharingTitleSize", FigureSize = "SharingFigureSize", TextSize = "SharingTextSize", CaptionSize = "SharingCaptionSize";

    /// <summary>Between the frame and what stands in it.</summary>
    public const int Side = 32;
    public const int LineHeight = 44;

    /// <summary>Of a list's header, and of a row with an icon and two lines.</summary>
    public const int HeaderHeight = 44, RowHeight = 88;
    private const int CodeSize = 128, CreditTop = 24, LongestTitle = 200;

    /// <summary>A card with all that every card has.</summary>
    /// <param name="background">A picture below "Textures/Sharing".</param>
    /// <param name="before">Adds what belongs to this card.</param>
    public static void AddCard<T>(this SceneObject root, string background, Action<T> before) where T : BaseSharing, new()
    {
        var ground = root.AddFilling<Sprite>("background", sprite => AsPicture(sprite, background));
        var frame = root.AddFilling<Control>("frame");
        var holder = new SceneObject("glass", frame.SceneObject).Add<Control>(it => it.Anchor = [BOTH_SIDE, MIN_SIDE]);
        var glass = holder.SceneObject.AddFilling<SharingGlass>("blurred", it =>
            (it.Material, it.ColorTag, it.UvWidth, it.UvHeight) = (Resources.Load<Material>("Materials/Interface/masked"), "PictureColor", 1, 1));
        glass.Shade = holder.SceneObject.AddShape("shade", "round-16", "PanelColor", it => it.Alpha = 0.7f);
        var line = frame.SceneObject.AddShape("line", "frame-16", "FrameColor");
        foreach (var block in new Control[] { glass, glass.Shade, line })
            block.SceneObject.Add<ScreenBlock>();
        root.Add<T>(card =>
        {
            card.Anchor = [BOTH_SIDE, BOTH_SIDE];
            card.FrameContent = frame;
            card.GlassControl = holder;
            card.Glass = glass;
            card.FrameBorders = line;
            card.DefaultBackground = ground;
            card.Title = AddLine(holder.SceneObject, "title", TitleSize, LineHeight, "TextColor", text =>
            {
                (text.Font, text.Multiline, text.MinCharacterSize, text.LineSpacing) = (InterfaceFonts.Bold, true, 40, 0.95f);
                (text.BorderMin, text.BorderMax) = (new(Side, 20), new(Side, 0));
                text.ShouldResizeToFit = true;
            });
            (card.ExpectedTitleHeight, card.Offset) = (LongestTitle, 8);
            card.TopBarControl = new SceneObject("place and time", holder.SceneObject).Add<Control>(it =>
                (it.Anchor, it.BorderMin, it.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(Side, 0), new(Side, 0)));
            card.Location = AddLine(card.TopBarControl.SceneObject, "place", TextSize, LineHeight);
            card.Time = AddLine(card.TopBarControl.SceneObject, "time", TextSize, LineHeight);
            card.Content = holder.SceneObject.AddFilling<Control>("content", it => (it.BorderMin, it.BorderMax) = (new(Side, 20), new(Side, 0)));
            card.Copyright = AddLine(frame.SceneObject, "credit", CaptionSize, 36, "SecondaryTextColor", it =>
                (it.BorderMin, it.BorderMax) = (new(Side, 0), new(Side, CreditTop)));
            card.QR = new SceneObject("code", frame.SceneObject).Add<Sprite>(it =>
            {
                AsPicture(it, null);
                (it.Anchor, it.DesignSize, it.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(CodeSize), new(CreditTop, CreditTop));
            });
            before(card);
        });
    }

    /// <summary>The same over the picture of an object or event.</summary>
    public static void AddInfoCard<T>(this SceneObject root, string background, Action<T> before) where T : SharingInfoCard, new() =>
        root.AddCard<T>(background, card =>
        {
            var view = root.AddFilling<SimpleAnimator>("picture");
            view.SceneObject.Index = 1;
            view.Sprite = new SceneObject("sprite", view.SceneObject).Add<Sprite>(it => AsPicture(it, null));
            view.SceneObject.Add<Loader>();
            card.SpecificBackgroundPicture = view.SceneObject.Add<MediaPicture>(it => (it.Order, it.AutoResize) = ([PictureType.FullSize], false));
            view.SceneObject.Active = false;
            card.CreditHeight = CreditTop + 36 + 16;
            before(card);
        });

    /// <summary>A centred line at the top of its parent.</summary>
    public static SpriteText AddLine(SceneObject parent, string name, string size, float height, string color = "TextColor",
        Action<SpriteText>? before = null) =>
        parent.AddText(name, "", color, size, text =>
        {
            (text.Anchor, text.DesignSize, text.HorizontalAlignment) = ([BOTH_SIDE, MAX_SIDE], new(0, height), HorizontalAlignment.Center);
            text.MinCharacterSize = 28;
            before?.Invoke(text);
        });

    public static void AsPicture(Sprite sprite, string? texture)
    {
        (sprite.Material, sprite.ColorTag) = (Resources.Load<Material>("Materials/Interface/picture"), "PictureColor");
        (sprite.UvWidth, sprite.UvHeight, sprite.UvSize) = (1, 1, new(1));
        if (texture != null)
            sprite.OptionalTexture = Resources.Load<Texture>("Textures/Sharing/" + texture);
    }
}
