/*
 * Centres the icon in a square as wide as the button is high and starts both texts at one left
 * edge behind it; without an icon nothing is moved.
 */
namespace Ostrel;

/// <summary>The row of a grid that names the place.</summary>
public class CellsGridLocationPickButton : Button
{
    public SpriteText? CommentText { get; set; }
    public SpriteText? LocationText { get; set; }
    public Control? LocationIcon { get; set; }

    /// <summary>Points between icon and texts.</summary>
    public float TextBorder { get; set; }

    public override void OnLayout()
    {
        base.OnLayout();
        if (LocationIcon is not { } icon)
            return;
        // With a height of 48 and an icon 20 wide, EvenSize gets 14.
        icon.BorderMin = icon.BorderMin with { X = EvenSize((DesignSize.Y - icon.DesignSize.X) * 0.5f) };
        var left = icon.BorderMin.X + icon.DesignSize.X + TextBorder;
        if (CommentText is { } comment)
            comment.BorderMin = comment.BorderMin with { X = left };
        if (LocationText is { } location)
            location.BorderMin = location.BorderMin with { X = left };
    }
}
