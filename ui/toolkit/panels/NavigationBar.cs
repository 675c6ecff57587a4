namespace Ostrel;

/// <summary>The title bar of a panel: a part at either side, and between them what there is room for, usually the title.</summary>
public class NavigationBar : Control
{
    private bool _initDone;
    private bool _isCenterText;
    private float _originalCenterMinBorder;
    private float _originalCenterMaxBorder;

    // What the side parts take, in points.
    private float _centerMinBorder;
    private float _centerMaxBorder;

    /// <summary>Templates of the parts; any may be missing.</summary>
    public Template? leftObject { get; set; }
    public Template? centerObject { get; set; }
    public Template? rightObject { get; set; }

    public Control? LeftControl { get; private set; }
    public Control? CenterControl { get; private set; }
    public Control? RightControl { get; private set; }

    /// <summary>Gaps between the side parts and the middle, in points.</summary>
    public float leftSpace { get; set; }
    public float rightSpace { get; set; }

    /// <summary>Makes the parts, for an owner who needs them before the bar comes alive.</summary>
    public virtual void ForceInit()
    {
        if (_initDone)
            return;
        _initDone = true;
        LeftControl = Make(leftObject);
        CenterControl = Make(centerObject);
        RightControl = Make(rightObject);
        if (CenterControl != null)
        {
            _isCenterText = CenterControl is SpriteText { horizontalAlignment: HorizontalAlignment.Center };
            (_originalCenterMinBorder, _originalCenterMaxBorder) = (CenterControl.BorderMin.X, CenterControl.BorderMax.X);
        }

        SceneObject.SetLayer(SceneObject.Layer);
    }

    public override void OnLayout()
    {
        if (LeftControl is { Enabled: true, SceneObject.Active: true } left)
        {
            left.Anchor[0] = AnchorRule.MIN_SIDE;
            _centerMinBorder = ((left.sufficient_size(true, true).X + left.BorderMin.X + left.BorderMax.X) * left.PixelScale / PixelScale) + leftSpace;
        }

        if (RightControl is { Enabled: true, SceneObject.Active: true } right)
        {
            // The outer margin is the gap towards the middle too.
            right.Anchor[0] = AnchorRule.MAX_SIDE;
            _centerMaxBorder = rightSpace + ((right.sufficient_size(true, true).X + (2 * right.BorderMax.X)) * right.PixelScale / PixelScale);
        }

        if (CenterControl is not { } center)
            return;
        center.Anchor[0] = AnchorRule.BOTH_SIDE;
        var (min, max) = (_centerMinBorder + _originalCenterMinBorder, _centerMaxBorder + _originalCenterMaxBorder);

        // A centred title stays in the middle of the bar, however unequal its neighbours are.
        if (_isCenterText)
            min = max = Math.Max(min, max);
        center.BorderMin = center.BorderMin with { X = min };
        center.BorderMax = center.BorderMax with { X = max };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ForceInit();
    }

    private Control? Make(Template? part)
    {
        if (part == null)
            return null;
        var made = part.Create(SceneObject);
        made.Name = made.Name.Replace("(Clone)", "", StringComparison.Ordinal);
        return made.Get<Control>();
    }
}
