namespace Ostrel.NoctovaPro;

/// <summary>Two lines for the half of a wide window that a panel leaves free. No screen uses it.</summary>
public class LandscapeTextControl : Control
{
    public SpriteText? Title { get; set; }
    public SpriteText? Comment { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Text = Localization.Localize("DEFAULT_LANDSCAPE_TITLE");
        Comment?.Text = Localization.Localize("DEFAULT_LANDSCAPE_COMMENT");
    }
}
