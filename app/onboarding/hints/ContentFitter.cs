using System.Numerics;

namespace Ostrel.NoctovaPro.Hints;

/// <summary>Takes the size of the control that it holds, and some room beside it.</summary>
public sealed class ContentFitter : Control
{
    public Control? MainControl { get; set; }

    /// <summary>Stands right below the first.</summary>
    public Control? Caption { get; set; }

    /// <summary>Points more in width and height.</summary>
    public Vector2 Border { get; set; }

    public override void OnLayout()
    {
        base.OnLayout();
        if (MainControl == null)
            return;
        DesignSize = MainControl.DesignSize + Border;
        if (Caption != null)
            Caption.BorderMax = Caption.BorderMax with { Y = MainControl.DesignSize.Y };
    }
}
