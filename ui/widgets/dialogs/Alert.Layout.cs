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
    public float buttonWidthProportion { get; set; } = 0.3f;

    /// <summary>More space above the message where there is no title.</summary>
    public float noTitleBorder { get; set; } = 10;

    /// <summary>A lone OK button gets its width from the box.</summary>
    public bool fixAutoButtonOkWidth { get; set; } = true;

    /// <summary>Least margins between box and window.</summary>
    public Vector2 BoxOuterBorders { get; set; }

    /// <summary>
    /// Gap between buttons side by side, or one above the other where their captions need the whole width. 0 leaves them to the template.
    /// </summary>
    public float buttonsSpacing { get; set; }

    /// <summary>What a dialog shows besides: it stands above the buttons, as high as it is designed.</summary>
    public Control? contentControl { get; set; }

    public override void OnLayout()
    {
        base.OnLayout();
        var room = Size(true);
        if (!awakeComplete || room.X <= 0 || room.Y <= 0 || (room == _fittedFor && !_needUpdateInnerLayout))
            return;
        (_fittedFor, _needUpdateInnerLayout) = (room, false);
        UpdateInnerLayout();
    }

    /// <summary>The window has another size.</summary>
    protected virtual void OnOrientationChanged() => _needUpdateInnerLayout = true;

    /// <summary>Fits the box into the window.</summary>
    protected virtual void UpdateInnerLayout()
    {
        SetAlertBoxSizes(initialBoxDesignSize.X, initialBoxDesignSize.Y, BoxOuterBorders.X, BoxOuterBorders.Y);
        if (boxControl != null)
            alertAnimation?.Init(boxControl.DesignSize);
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
        if (!awakeComplete || boxControl == null)
            return;
        var (width, height) = (TextRoom.X, TextRoom.Y);
        boxControl.DesignSize = boxControl.DesignSize with { X = _fittedSize.X };
        var buttonsGrowth = ArrangeButtons(width);

        var title = LayoutTitle(width);
        if (messageControl != null)
            messageControl.BorderMax = messageControl.BorderMax with { Y = title };
        var above = title == 0 ? noTitleBorder : 0;
        var (text, below) = (0f, initialTextBorderMin.Y + buttonsGrowth);
        if (contentControl != null)
        {
            contentControl.BorderMin = contentControl.BorderMin with { Y = below };
            below += contentControl.DesignSize.Y + ContentGap;
        }

        if (alertText != null)
        {
            alertText.BorderMin = alertText.BorderMin with { Y = below };
            if (alertText.Text.Length > 0)
            {
                alertText.BorderMax = alertText.BorderMax with { Y = initialTextBorderMax.Y + above };
                alertText.SetExpectedWidthAndHeight(
                    WholePixel(width - alertText.BorderMax.X - alertText.BorderMin.X), WholePixel(height - title - alertText.BorderMax.Y - below));
                text = alertText.RealTextHeight;
            }
        }

        boxControl.DesignSize = BoxFor(new(width, WholePixel(title + text + below + (alertText?.BorderMax.Y ?? 0))));
        alertAnimation?.Init(boxControl.DesignSize);
    }

    /// <summary>Height of the title's area: as designed, and more for a title of several lines.</summary>
    private float LayoutTitle(float width)
    {
        var isShown = !string.IsNullOrEmpty(alertTitle?.Text);
        titleControl?.SetActive(isShown);
        if (!isShown || titleControl == null)
            return 0;
        var (borders, height) = (alertTitle!.BorderMin + alertTitle.BorderMax, initialTitleDesignSize.Y);
        alertTitle.SetExpectedWidthAndHeight(width - borders.X, alertTitle.multiline ? _fittedSize.Y / 3 : height - borders.Y);
        if (alertTitle.multiline)
            height = Math.Max(height, WholePixel(alertTitle.RealTextHeight + borders.Y));
        titleControl.DesignSize = titleControl.DesignSize with { Y = height };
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
        if (buttonOk != null && buttonCancel != null)
            return buttonsSpacing > 0 ? ArrangeAll(width) : 0;
        if ((buttonOk ?? buttonCancel) is { } lone && HasSpriteChildren(lone) && (lone == buttonCancel || fixAutoButtonOkWidth))
            ArrangeLone(lone, lone == buttonOk ? buttonOkCaption : buttonCancelCaption, width);
        return 0;
    }

    private void ArrangeLone(Button button, SpriteText? caption, float width)
    {
        var around = button.parent is { } above ? above.BorderMin.X + above.BorderMax.X : 0;
        var margins = caption == null ? 0 : caption.BorderMin.X + caption.BorderMax.X;
        var wanted = Math.Max((buttonWidthProportion * width) + margins, Wanted(caption));
        var border = Math.Max(0, MathF.Floor((width - wanted - around) * 0.5f));
        (button.BorderMin, button.BorderMax) = (button.BorderMin with { X = border }, button.BorderMax with { X = border });
    }

    private float ArrangeAll(float width)
    {
        var above = buttonOk!.parent;
        var room = width - (above == null ? 0 : above.BorderMin.X + above.BorderMax.X);
        var count = Buttons.Count();
        var share = (room - ((count - 1) * buttonsSpacing)) / count;
        var isStacked = Math.Max(Math.Max(Wanted(buttonOkCaption), Wanted(buttonCancelCaption)), Wanted(buttonOtherCaption)) > share;
        var height = PlaceButtons(room, buttonsSpacing, isStacked);
        if (above != null)
            above.DesignSize = above.DesignSize with { Y = height };
        return height - buttonOk.DesignSize.Y;
    }

    /// <summary>The main action is right, or on top.</summary>
    /// <returns>The height of all.</returns>
    protected float PlaceButtons(float width, float spacing, bool isStacked)
    {
        var (height, count, place) = (buttonOk!.DesignSize.Y, Buttons.Count(), 0);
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

    private IEnumerable<Button> Buttons => new[] { buttonOk, buttonOther, buttonCancel }.OfType<Button>().Where(static it => it.SceneObject.Active);

    private static float Wanted(SpriteText? caption) =>
        caption == null ? 0 : caption.GetTextSizeSimple(caption.Text).X + caption.BorderMin.X + caption.BorderMax.X;

    private static bool HasSpriteChildren(Control control)
    {
        var sprites = new List<SpriteBase>();
        control.SceneObject.All(sprites);
        return sprites.Count > 0;
    }
}
