namespace Ostrel.NoctovaPro;

/// <summary>An icon with a text beside it, as wide as both need.</summary>
public class DateBarLine : Control
{
    public SpriteText? Text { get; set; }
    public Sprite? Icon { get; set; }

    /// <summary>Between icon and text, in points.</summary>
    public float Space { get; set; }

    /// <summary>The owner sets the width.</summary>
    public bool ExternalDesignSizeManagement { get; set; }
    public float IconWidth => Icon?.DesignSize.X ?? 0;

    public void SetText(string value)
    {
        if (Text != null)
            Text.Text = value;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (Text == null || Icon == null)
            return;
        var beside = IconWidth + Space;
        if (Text.Anchor[0] == AnchorRule.MAX_SIDE)
            Text.BorderMax = Text.BorderMax with { X = beside };
        else
            Text.BorderMin = Text.BorderMin with { X = beside };
        if (ExternalDesignSizeManagement)
            return;
        var width = Text.RealTextWidth + beside;
        DesignSize = DesignSize with { X = width % 2 == 0 ? width : width + 1 };
    }
}
