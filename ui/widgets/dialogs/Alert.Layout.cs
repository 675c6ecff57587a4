using System.Numerics;

namespace Ostrel;

// How large the box is, and what stands where in it.
public partial class Alert
{
    // Between the message and what stands below it.
    private const float ContentGap = 12;

    // As large as the box may become in the present window.
    private Vector2 _fittedSize;
    private Vector2 _fittedFor = new(-1);
    private bool _needUpdateInnerLayout;

    /// <summary>Width of a lone OK button as a share of the box.</summary>
    public float ButtonWidthProportion { get; set; } = 0.3f;

    /// <summary>More space above the message where there is no title.</summary>
    public float NoTitleBorder { get; set; } = 10;

    /// <summary>A lone OK button gets its width from the box.</summary>
    public bool FixAutoButtonOkWidth { get; set; } = true;

    /// <summary>Least margins between box and window.</summary>
    public Vector2 BoxOuterBorders { get; set; }

    /// <summary>
    /// Gap between buttons side by side, or one above the other where their captions need the whole width. 0 leaves them to the template.
    /// </summary>
    public float ButtonsSpacing { get; set; }

    /// <summary>What a dialog shows besides: it stands above the buttons, as high as it is designed.</summary>
    public Control? ContentControl { get; set; }

    public override void OnLayout()
    {
        base.OnLayout();
        var room = Size(true);
        if (!_awakeComplete || room.X <= 0 || room.Y <= 0 || (room == _fittedFor && !_needUpdateInnerLayout))
            return;
        (_fittedFor, _needUpdateInnerLayout) = (room, false);
        UpdateInnerLayout();
    }

    /// <summary>The window has another size.</summary>
    protected virtual void OnOrientationChanged() => _needUpdateInnerLayout = true;

    /// <summary>Fits the box into the window.</summary>
    protected virtual void UpdateInnerLayout()
    {
        SetAlertBoxSizes(_initialBoxDesignSize.X, _initialBoxDesignSize.Y, BoxOuterBorders.X, BoxOuterBorders.Y);
        if (BoxControl != null)
            _alertAnimation?.Init(BoxControl.DesignSize);
    }

    protected virtual void SetAlertBoxSizes(float boxMaxX, float boxMaxY, float borderX, float borderY)
    {
        var room = Size(true);
        _fittedSize = new(Math.Min(boxMaxX, room.X - (2 * borderX)), Math.Min(boxMaxY, room.Y - (2 * borderY)));
        UpdateLayout();
    }

    /// <summary>As large as the box may become in the present window.</summary>
    protected Vector2 FittedSize => _fittedSize;

    /// <summary>What of it title, message and buttons may take.</summary>
    protected virtual Vector2 TextRoom => _fittedSize;

    /// <summary>The whole box for the room that the texts have taken.</summary>
    protected virtual Vector2 BoxFor(Vector2 texts) => texts;

    /// <summary>Gives title and message their room, and the box the height that they need.</summary>
    protected virtual void UpdateLayout()
    {
        if (!_awakeComplete || BoxControl == null)
            return;
        var (width, height) = (TextRoom.X, TextRoom.Y);
        BoxControl.DesignSize = BoxControl.DesignSize with { X = _fittedSize.X };
        var buttonsGrowth = ArrangeButtons(width);

        var title = LayoutTitle(width);
        if (MessageControl != null)
            MessageControl.BorderMax = MessageControl.BorderMax with { Y = title };
        var above = title == 0 ? NoTitleBorder : 0;
        var (text, below) = (0f, _initialTextBorderMin.Y + buttonsGrowth);
        if (ContentControl != null)
        {
            ContentControl.BorderMin = ContentControl.BorderMin with { Y = below };
            below += ContentControl.DesignSize.Y + ContentGap;
        }

        if (AlertText != null)
        {
            AlertText.BorderMin = AlertText.BorderMin with { Y = below };
            if (AlertText.Text.Length > 0)
            {
                AlertText.BorderMax = AlertText.BorderMax with { Y = _initialTextBorderMax.Y + above };
                AlertText.SetExpectedWidthAndHeight(
                    WholePixel(width - AlertText.BorderMax.X - AlertText.BorderMin.X), WholePixel(height - title - AlertText.BorderMax.Y - below));
                text = AlertText.RealTextHeight;
            }
        }

        BoxControl.DesignSize = BoxFor(new(width, WholePixel(title + text + below + (AlertText?.BorderMax.Y ?? 0))));
        _alertAnimation?.Init(BoxControl.DesignSize);
    }

    /// <summary>Height of the title's area: as designed, and more for a title of several lines.</summary>
    private float LayoutTitle(float width)
    {
        var isShown = !string.IsNullOrEmpty(AlertTitle?.Text);
        TitleControl?.SetActive(isShown);
        if (!isShown || TitleControl == null)
            return 0;
        var (borders, height) = (AlertTitle!.BorderMin + AlertTitle.BorderMax, _initialTitleDesignSize.Y);
        AlertTitle.SetExpectedWidthAndHeight(width - borders.X, AlertTitle.Multiline ? _fittedSize.Y / 3 : height - borders.Y);
        if (AlertTitle.Multiline)
            height = Math.Max(height, WholePixel(AlertTitle.RealTextHeight + borders.Y));
        TitleControl.DesignSize = TitleControl.DesignSize with { Y = height };
        return height;
    }

    private void SetCaption(Button? button, SpriteText? caption, string? title)
    {
        if (button == null || caption == null)
            return;
        caption.Text = title ?? "";
        button.SetTitle(caption.Text);
        UpdateLayout();
    }

    /// <summary>What the buttons take beyond one row.</summary>
    private float ArrangeButtons(float width)
    {
        if (OkButton != null && CancelButton != null)
            return ButtonsSpacing > 0 ? ArrangeAll(width) : 0;
        if ((OkButton ?? CancelButton) is { } lone && HasSpriteChildren(lone) && (lone == CancelButton || FixAutoButtonOkWidth))
            ArrangeLone(lone, lone == OkButton ? OkCaption : CancelCaption, width);
        return 0;
    }

    private void ArrangeLone(Button button, SpriteText? caption, float width)
    {
        var around = button.Parent is { } above ? above.BorderMin.X + above.BorderMax.X : 0;
        var margins = caption == null ? 0 : caption.BorderMin.X + caption.BorderMax.X;
        var wanted = Math.Max((ButtonWidthProportion * width) + margins, Wanted(caption));
        var border = Math.Max(0, MathF.Floor((width - wanted - around) * 0.5f));
        (button.BorderMin, button.BorderMax) = (button.BorderMin with { X = border }, button.BorderMax with { X = border });
    }

    private float ArrangeAll(float width)
    {
        var above = OkButton!.Parent;
        var room = width - (above == null ? 0 : above.BorderMin.X + above.BorderMax.X);
        var count = Buttons.Count();
        var share = (room - ((count - 1) * ButtonsSpacing)) / count;
        var isStacked = Math.Max(Math.Max(Wanted(OkCaption), Wanted(CancelCaption)), Wanted(OtherCaption)) > share;
        var height = PlaceButtons(room, ButtonsSpacing, isStacked);
        if (above != null)
            above.DesignSize = above.DesignSize with { Y = height };
        return height - OkButton.DesignSize.Y;
    }

    /// <summary>The main action is right, or on top.</summary>
    /// <returns>The height of all.</returns>
    protected float PlaceButtons(float width, float spacing, bool isStacked)
    {
        var (height, count, place) = (OkButton!.DesignSize.Y, Buttons.Count(), 0);
        var share = WholePixel((width - ((count - 1) * spacing)) / count);
        foreach (var button in Buttons)
        {
            button.Anchor = isStacked ? [AnchorRule.BOTH_SIDE, AnchorRule.MAX_SIDE] : [AnchorRule.MAX_SIDE, AnchorRule.MIN_SIDE];
            button.DesignSize = new(share, height);
            button.BorderMax = isStacked ? new(0, place * (height + spacing)) : new(place * (share + spacing), 0);
            place++;
        }

        return isStacked ? (count * (height + spacing)) - spacing : height;
    }

    private IEnumerable<Button> Buttons => new[] { OkButton, OtherButton, CancelButton }.OfType<Button>().Where(static it => it.SceneObject.Active);

    private static float Wanted(SpriteText? caption) =>
        caption == null ? 0 : caption.GetTextSizeSimple(caption.Text).X + caption.BorderMin.X + caption.BorderMax.X;

    private static bool HasSpriteChildren(Control control)
    {
        var sprites = new List<SpriteBase>();
        control.SceneObject.All(sprites);
        return sprites.Count > 0;
    }
}
