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
    public Template? LeftObject { get; set; }
    public Template? CenterObject { get; set; }
    public Template? RightObject { get; set; }

    public Control? LeftControl { get; private set; }
    public Control? CenterControl { get; private set; }
    public Control? RightControl { get; private set; }

    /// <summary>Gaps between the side parts and the middle, in points.</summary>
    public float LeftSpace { get; set; }
    public float RightSpace { get; set; }

    /// <summary>Makes the parts, for an owner who needs them before the bar comes alive.</summary>
    public virtual void ForceInit()
    {
        if (_initDone)
            return;
        _initDone = true;
        LeftControl = Make(LeftObject);
        CenterControl = Make(CenterObject);
        RightControl = Make(RightObject);
        if (CenterControl != null)
        {
            _isCenterText = CenterControl is SpriteText { HorizontalAlignment: HorizontalAlignment.Center };
            (_originalCenterMinBorder, _originalCenterMaxBorder) = (CenterControl.BorderMin.X, CenterControl.BorderMax.X);
        }

        SceneObject.SetLayer(SceneObject.Layer);
    }

    public override void OnLayout()
    {
        if (LeftControl is { Enabled: true, SceneObject.Active: true } left)
        {
            left.Anchor[0] = AnchorRule.MIN_SIDE;
            _centerMinBorder = ((left.SufficientSize(true, true).X + left.BorderMin.X + left.BorderMax.X) * left.PixelScale / PixelScale) + LeftSpace;
        }

        if (RightControl is { Enabled: true, SceneObject.Active: true } right)
        {
            // The outer margin is the gap towards the middle too.
            right.Anchor[0] = AnchorRule.MAX_SIDE;
            _centerMaxBorder = RightSpace + ((right.SufficientSize(true, true).X + (2 * right.BorderMax.X)) * right.PixelScale / PixelScale);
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
