/*
 * Turns the row's texts, accessories and margins into anchors, borders and sizes. OnLayout does
 * this when something was marked as changed or the width differs from the last pass, and GetHeight
 * runs the same two border steps early if a list asks before then. The horizontal step comes
 * first, because its side margins decide the wrap width with which the vertical step measures.
 * That step either lets the row grow with its texts or fits title and comment into _customHeight.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

// Places the texts and finds out how high the row is.
public partial class ListItem
{
    /// <summary>
    /// Row width in pixels at the last OnLayout; a new width alone can wrap the texts differently,
    /// so it also forces a pass.
    /// </summary>
    private float _laidOutWidth;

    /// <summary>For the list that asks how much space the row takes.</summary>
    public virtual float GetHeight()
    {
        if (!FloatingItemHeight)
            return _customHeight;
        // The flag stays set here, so OnLayout still restyles and lays out later; until then each
        // call measures again.
        if (_needLayout)
        {
            UpdateBordersX();
            UpdateBordersY();
        }

        return (CellContainer?.DesignSize.Y ?? 0) + (HasDescription ? DescriptionContainer?.DesignSize.Y ?? 0 : 0);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!_needLayout && PixelSize.X == _laidOutWidth)
            return;
        (_needLayout, _laidOutWidth) = (false, PixelSize.X);
        // Restyling precedes the measuring, since font sizes change the text heights.
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        UpdateBordersX();
        UpdateBordersY();
    }

    protected virtual void UpdateBordersX()
    {
        if (IgnoreHorizontalLayout)
            return;
        // An active accessory pushes title and comment inwards: a border of 16, a control 24 wide
        // and a gap of 8 make 48. A hidden one gets its border but takes no room.
        var (left, right) = (DefaultBorder, DefaultBorder);
        if (_left.IsAlive())
        {
            _left!.BorderMin = _left.BorderMin with { X = DefaultBorder };
            if (_left.SceneObject.Active)
                left += _left.DesignSize.X + LeftControlSpace;
        }

        if (_right.IsAlive())
        {
            _right!.BorderMax = _right.BorderMax with { X = DefaultBorder };
            if (_right.SceneObject.Active)
                right += _right.DesignSize.X + RightControlSpace;
        }

        SetSides(TitleText, left, right);
        SetSides(CommentText, left, right);
        // The description lies below the cell, so accessories don't narrow it.
        SetSides(DescriptionText, DefaultBorder, DefaultBorder);
    }

    protected virtual void UpdateBordersY()
    {
        if (IgnoreVerticalLayout)
            return;
        if (FloatingItemHeight)
            FloatingHeightLayout();
        else
            FixedHeightLayout();
    }

    /// <summary>
    /// Undoes what an earlier pass left behind, such as the single-line comment or stretched
    /// anchors of FixedHeightLayout, so it has to run before anything is measured.
    /// </summary>
    protected virtual void PrepareLayout()
    {
        if (HasComment)
        {
            SetUp(TitleText, MAX_SIDE, SpaceBeforeTitle, SpaceAfterTitle);
            SetUp(CommentText, MIN_SIDE, 0, SpaceAfterComment);
            CommentText!.SetExpectedWidth(0);
        }
        else
        {
            SetUp(TitleText, BOTH_SIDE, SpaceBeforeTitle, SpaceBeforeTitle);
        }

        TitleText?.SetExpectedWidth(0);
        if (HasDescription)
            SetUp(DescriptionText, BOTH_SIDE, SpaceBeforeDescription, SpaceAfterDescription);
    }

    /// <summary>The row becomes as high as its texts are at the width that the list has.</summary>
    protected virtual void FloatingHeightLayout()
    {
        if (Parent?.Size(true).X is not { } width || width == 0)
            return;
        PrepareLayout();
        var cell = HasTitle ? Measure(TitleText!, width) : 0;
        if (HasComment)
        {
            // The comment begins where the title ends.
            if (HasTitle)
                CommentText!.BorderMax = CommentText.BorderMax with { Y = cell };
            // The comment's upper margin already contains the title, so this replaces the sum: a
            // title of 34 with margins, then a comment of 16 with 10 below it, give 60.
            cell = Measure(CommentText!, width);
        }

        // The minimum holds for the cell alone; the description still adds to it.
        if (MinCellHeight)
            cell = Math.Max(cell, _customHeight);
        Stack(cell, HasDescription ? Measure(DescriptionText!, width) : 0);
    }

    /// <summary>The cell stands on the description.</summary>
    protected void Stack(float cell, float description)
    {
        if (CellContainer != null)
        {
            CellContainer.DesignSize = CellContainer.DesignSize with { Y = cell };
            CellContainer.BorderMin = CellContainer.BorderMin with { Y = description };
        }

        if (HasDescription && DescriptionContainer != null)
        {
            DescriptionContainer.DesignSize = DescriptionContainer.DesignSize with { Y = description };
            DescriptionContainer.BorderMax = DescriptionContainer.BorderMax with { Y = cell };
        }

        DesignSize = DesignSize with { Y = cell + description };
    }

    /// <summary>Height of a text, wrapped at that row width, with its margins.</summary>
    protected static float Measure(SpriteText text, float rowWidth)
    {
        text.SetExpectedWidth(rowWidth - text.BorderMin.X - text.BorderMax.X);
        return text.DesignSize.Y + text.BorderMax.Y + text.BorderMin.Y;
    }

    // Title and comment share a height that they can't change.
    private void FixedHeightLayout()
    {
        if (_customHeight == 0 || !HasTitle)
            return;
        PrepareLayout();
        // A title without a comment is already stretched over the cell by PrepareLayout.
        if (!HasComment || Parent?.Size(true).X is not { } width)
            return;
        var (title, comment) = (TitleText!, CommentText!);
        Measure(title, width);
        Measure(comment, width);
        // Both are measured from the cell's own edges, upper and lower, so what _customHeight
        // exceeds their sum by is free space.
        var top = title.BorderMax.Y + title.DesignSize.Y;
        var bottom = comment.DesignSize.Y + comment.BorderMin.Y;
        // Too tight for both: the comment shrinks to one line and the title gets the rest. With a
        // height of 44 and 18 for the comment, 26 remain.
        if (_customHeight <= top + bottom)
        {
            comment.Multiline = false;
            Measure(comment, width);
            var below = WholePixel(comment.DesignSize.Y + comment.BorderMin.Y);
            (title.Anchor, title.HasVerticalLimit) = ([BOTH_SIDE, CENTER], true);
            SetMargins(title, 0, below);
            title.DesignSize = title.DesignSize with { Y = WholePixel(_customHeight - below) };
            return;
        }

        // A margin of 0 leaves that side open. With both open the gaps become equal: 60 high with
        // texts of 20 and 16 gives three gaps of 8. With one open, that text stretches up to the
        // other; with none, the margins stay as prepared.
        switch (SpaceBeforeTitle != 0, SpaceAfterComment != 0)
        {
            case (false, false):
                var third = WholePixel((_customHeight - top - bottom) / 3);
                title.BorderMax = title.BorderMax with { Y = third };
                comment.BorderMin = comment.BorderMin with { Y = third };
                break;
            case (false, true):
                title.Anchor = [BOTH_SIDE, BOTH_SIDE];
                title.BorderMin = title.BorderMin with { Y = WholePixel(bottom) };
                break;
            case (true, false):
                comment.Anchor = [BOTH_SIDE, BOTH_SIDE];
                comment.BorderMax = comment.BorderMax with { Y = WholePixel(top) };
                break;
        }
    }

    private static void SetUp(SpriteText? text, AnchorRule vertical, float above, float below)
    {
        if (text == null)
            return;
        (text.Anchor, text.Multiline, text.HasVerticalLimit) = ([BOTH_SIDE, vertical], true, false);
        SetMargins(text, above, below);
    }

    /// <summary>
    /// BorderMax holds the upper margin and BorderMin the lower one.
    /// </summary>
    private static void SetMargins(Control control, float above, float below)
    {
        control.BorderMax = control.BorderMax with { Y = above };
        control.BorderMin = control.BorderMin with { Y = below };
    }

    private static void SetSides(Control? text, float left, float right)
    {
        if (text == null)
            return;
        text.BorderMin = text.BorderMin with { X = left };
        text.BorderMax = text.BorderMax with { X = right };
    }
}
