namespace Ostrel.NoctovaPro;

/// <summary>An icon with a text beside it, as wide as both need.</summary>
public class DateBarLine : Control
{
    public SpriteText? text { get; set; }
    public Sprite? icon { get; set; }

    /// <summary>Between icon and text, in points.</summary>
    public float space { get; set; }

    /// <summary>The owner sets the width.</summary>
    public bool externalDesignSizeManagement { get; set; }
    public float IconWidth => icon?.DesignSize.X ?? 0;

    public void SetText(string value)
    {
        if (text != null)
            text.Text = value;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (text == null || icon == null)
            return;
        var beside = IconWidth + space;
        if (text.Anchor[0] == AnchorRule.MAX_SIDE)
            text.BorderMax = text.BorderMax with { X = beside };
        else
            text.BorderMin = text.BorderMin with { X = beside };
        if (externalDesignSizeManagement)
            return;
        var width = text.RealTextWidth + beside;
        DesignSize = DesignSize with { X = width % 2 == 0 ? width : width + 1 };
    }
}
