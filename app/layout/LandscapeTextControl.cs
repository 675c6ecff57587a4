namespace Ostrel.NoctovaPro;

/// <summary>Two lines for the half of a wide window that a panel leaves free.</summary>
public class LandscapeTextControl : Control
{
    public SpriteText? title { get; set; }
    public SpriteText? comment { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        title?.Text = Localization.Localize("DEFAULT_LANDSCAPE_TITLE");
        comment?.Text = Localization.Localize("DEFAULT_LANDSCAPE_COMMENT");
    }
}
