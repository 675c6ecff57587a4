/*
 * Places the parts of a page by the size of the window and the measured texts. ChangeLayout,
 * called from OnLayout, puts titles and buttons back to the template's offsets and then picks
 * StandUpright or StandAcross. Both work from the top down, since each part's place depends on the
 * measured height of the one above, and then fit the description into what the buttons leave.
 * BorderMax.Y serves as the distance from the top, BorderMin.Y as the distance from the bottom.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

// Narrow, all stands in one column with the buttons at the bottom. Wide, the picture stands beside a block that keeps to the middle of the height.
public partial class IntroPage
{
    /// <summary>
    /// Width and height in points, then PixelScale, as they were at the last layout.
    /// </summary>
    private readonly float[] _laidOutFor = new float[3];
    /// <summary>
    /// Set by SetTexts: new texts change the heights while the window stays the same.
    /// </summary>
    private bool _needLayout;

    // All in points, from the template.
    public float IndentForSmallScreens { get; set; }
    public float ContentBorder { get; set; }
    public float DescriptionBorder { get; set; }
    /// <summary>
    /// Half the gap between picture and column in a wide window.
    /// </summary>
    public int OffsetFromCenter { get; set; }
    public int TitleUpperOffset { get; set; }
    public int TitlesSideOffsetInPortrait { get; set; }
    public int TitlesSideOffsetInLandscape { get; set; }
    public int SubtitleUpperOffset { get; set; }
    /// <summary>
    /// Gap between the two buttons, not to the bottom: the first one stands above the second.
    /// </summary>
    public int FirstButtonBottomOffset { get; set; }
    public int SecondButtonBottomOffset { get; set; }
    public int ImageUpperOffsetInPortrait { get; set; }
    /// <summary>
    /// The picture is anchored to the middle of the height here, so this moves it from there and is
    /// no gap below the subtitle.
    /// </summary>
    public int ImageUpperOffsetInLandscape { get; set; }

    /// <summary>Nobody likes to read wider lines than this.</summary>
    public float WidestText { get; set; }

    /// <summary>In a wide window; in a narrow one buttons are as wide as the column.</summary>
    public float ButtonWidth { get; set; }

    /// <summary>Height of the picture for its width.</summary>
    public float ImageRatio { get; set; }

    /// <summary>The picture's share of a wide window.</summary>
    public float HorizontalRatio { get; set; }

    /// <summary>A whole, even number of points: the middle of what has it stands on a pixel's edge.</summary>
    internal static float Even(float points)
    {
        // 7.9 becomes 7 and then 6, while 8.3 becomes 8. Zero and negative numbers are only
        // rounded down.
        var whole = MathF.Floor(points);
        return whole > 0 && whole % 2 != 0 ? whole - 1 : whole;
    }

    /// <summary>Works only when the window or a text has changed.</summary>
    protected virtual void ChangeLayout()
    {
        var points = Size(inPoints: true);
        if (!_needLayout && _laidOutFor[0] == points.X && _laidOutFor[1] == points.Y && _laidOutFor[2] == PixelScale)
            return;
        (_needLayout, _laidOutFor[0], _laidOutFor[1], _laidOutFor[2]) = (false, points.X, points.Y, PixelScale);
        if (Description is not { } description || FirstButton is not { } first || SecondButton is not { } second)
            return;
        // FitHeight may have cut the text and moved the parts last time. Without this reset the
        // cut would stay and the indents would add up with each layout.
        description.HasVerticalLimit = false;
        SetTop(Title, TitleUpperOffset);
        SetBottom(second, SecondButtonBottomOffset);
        SetBottom(first, second.DesignSize.Y + SecondButtonBottomOffset + FirstButtonBottomOffset);
        if (Device.IsPortrait)
            StandUpright(points.X - (2 * ContentBorder), points.Y, description);
        else
            StandAcross(points.X - (2 * ContentBorder), points.Y, description);
        first.Layout(Content);
        second.Layout(Content);
    }

    private void StandUpright(float width, float height, SpriteText description)
    {
        MeasureTitles(width, TitlesSideOffsetInPortrait);
        var below = Top(Subtitle) + Subtitle.DesignSize.Y;
        if (Image is { } image)
        {
            (image.Anchor, image.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(width, width * ImageRatio));
            (image.BorderMin, image.BorderMax) = (new(ContentBorder, 0), new(ContentBorder, Even(below + ImageUpperOffsetInPortrait)));
            // Only a page without an Image control closes the gap; one that is switched off for
            // want of a picture still takes its room.
            below = Top(image) + image.DesignSize.Y;
        }

        PlaceDescription(description, below, width, 0);
        FitHeight(description, width, height, Image);
        (Content.Anchor, Content.DesignSize) = ([MIN_SIDE, BOTH_SIDE], new(width, height));
        Content.BorderMin = Content.BorderMin with { X = ContentBorder };
        foreach (var button in (ReadOnlySpan<Button?>)[FirstButton, SecondButton])
            button!.Anchor = [BOTH_SIDE, MIN_SIDE];
    }

    private void StandAcross(float width, float height, SpriteText description)
    {
        // With a width of 800, an offset of 20 and a ratio of 0.5, both share 760: the picture
        // gets 380 and the column 380. The column then starts 380 + 40 after the left border and
        // ends at 800.
        var both = width - (2 * OffsetFromCenter);
        var column = (1 - HorizontalRatio) * both;
        MeasureTitles(column, TitlesSideOffsetInLandscape);
        var beside = 0f;
        if (Image is { } image)
        {
            beside = Even(HorizontalRatio * both);
            (image.Anchor, image.DesignSize) = ([MIN_SIDE, CENTER], new(beside, beside * ImageRatio));
            (image.BorderMin, image.BorderMax) = (new(ContentBorder, 0), new(0, ImageUpperOffsetInLandscape));
        }

        // A column of 600 with WidestText 480 leaves 120 free on the right of the description.
        PlaceDescription(description, Top(Subtitle) + Subtitle.DesignSize.Y, column, Math.Max(0, column - WidestText));
        // Has to come before Content gets its height, which is summed from the borders and the
        // description as they are after moving and cutting. No picture is passed, as it stands
        // beside the text and needn't move.
        FitHeight(description, column, height, null);
        (Content.Anchor, Content.DesignSize) = ([MIN_SIDE, CENTER], new(Even(column),
            Even(Bottom(FirstButton!) + FirstButton!.DesignSize.Y + DescriptionBorder + description.DesignSize.Y + Top(description))));
        Content.BorderMin = Content.BorderMin with { X = ContentBorder + beside + (2 * OffsetFromCenter) };
        foreach (var button in (ReadOnlySpan<Button?>)[FirstButton, SecondButton])
            (button!.Anchor, button.DesignSize) = ([MIN_SIDE, MIN_SIDE], button.DesignSize with { X = Math.Min(ButtonWidth, column) });
    }

    /// <summary>
    /// The title is measured first because the subtitle's top needs its height: a top of 60, a
    /// height of 41 and an offset of 10 give 111, made even as 110.
    /// </summary>
    private void MeasureTitles(float width, float side)
    {
        (Title.BorderMin, Title.BorderMax) = (new(side, 0), new(side, Top(Title)));
        Title.SetExpectedWidth(width);
        (Subtitle.BorderMin, Subtitle.BorderMax) = (new(side, 0), new(side, Even(Top(Title) + Title.DesignSize.Y + SubtitleUpperOffset)));
        Subtitle.SetExpectedWidth(width);
    }

    private void PlaceDescription(SpriteText description, float below, float width, float right)
    {
        description.BorderMax = new(right, Even(below + DescriptionBorder));
        description.SetExpectedWidth(width - right);
    }

    /// <summary>Where a text is too long, everything moves closer together, and what is still too much is cut.</summary>
    /// <param name="above">A picture over the text that moves along.</param>
    private void FitHeight(SpriteText description, float width, float height, Control? above)
    {
        // Reads the borders at each call, so the second call sees the room that moving has won.
        float Room() => height - (Top(description) + (2 * DescriptionBorder) + Bottom(FirstButton!) + FirstButton!.DesignSize.Y);

        if (description.DesignSize.Y <= Room())
            return;
        // The steps grow downwards so that the gaps shrink too. With an indent of 10 the
        // description rises by 30 and the buttons sink by 10, which wins 40 points. Subtitle and
        // picture both rise by 20 and keep their distance.
        var indent = IndentForSmallScreens;
        SetTop(Title, Top(Title) - indent);
        SetTop(Subtitle, Top(Subtitle) - (2 * indent));
        SetTop(description, Top(description) - (3 * indent));
        SetBottom(FirstButton!, Bottom(FirstButton!) - indent);
        SetBottom(SecondButton!, Bottom(SecondButton!) - indent);
        if (above != null)
            SetTop(above, Top(above) - (2 * indent));
        description.SetExpectedWidth(width - description.BorderMin.X - description.BorderMax.X);
        var room = Room();
        if (description.DesignSize.Y <= room)
            return;
        // A text of 300 with room for 251.5 is cut to 250; where no room is left at all, its
        // height is 0.
        description.DesignSize = description.DesignSize with { Y = Math.Max(0, Even(room)) };
        description.HasVerticalLimit = true;
    }

    private static float Top(Control control) => control.BorderMax.Y;
    private static float Bottom(Control control) => control.BorderMin.Y;
    private static void SetTop(Control control, float top) => control.BorderMax = control.BorderMax with { Y = top };
    private static void SetBottom(Control control, float bottom) => control.BorderMin = control.BorderMin with { Y = bottom };
}
