namespace Ostrel;

/// <summary>The row of a grid that names the place.</summary>
public class CellsGridLocationPickButton : Button
{
    public SpriteText? _commentText { get; set; }
    public SpriteText? _locationText { get; set; }
    public Control? _locationIcon { get; set; }

    /// <summary>Points between icon and texts.</summary>
    public float _textBorder { get; set; }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_locationIcon is not { } icon)
            return;
        icon.BorderMin = icon.BorderMin with { X = EvenSize((DesignSize.Y - icon.DesignSize.X) * 0.5f) };
        var left = icon.BorderMin.X + icon.DesignSize.X + _textBorder;
        if (_commentText is { } comment)
            comment.BorderMin = comment.BorderMin with { X = left };
        if (_locationText is { } location)
            location.BorderMin = location.BorderMin with { X = left };
    }
}
