using System.Numerics;

namespace Ostrel;

// From points and anchors to pixels.
public partial class Control
{
    private const int Unresolved = -1;
    private const int SmallScale = 0;
    private const int BigScale = 1;

    // What was last written to the object; who moves the object by hand isn't overruled before the layout changes.
    private Vector3 _localPosition = new(float.PositiveInfinity);

    // Where the layout's pixels are seen: shown = offset + scale * laid out. A panel with a scale of its own changes them for what it holds.
    private Vector2 _shownScale = Vector2.One;
    private Vector2 _shownOffset;

    /// <summary>How much the control has grown, for children that grow with it.</summary>
    public Vector2 Ratio
    {
        get
        {
            var points = PixelSize / PixelScale;
            return new(InitialSize.X != 0 ? points.X / InitialSize.X : 1, InitialSize.Y != 0 ? points.Y / InitialSize.Y : 1);
        }
    }

    /// <summary>What a control without a parent stands in, in pixels.</summary>
    protected virtual Vector2 Surroundings => new(Screen.Width, Screen.Height);

    /// <summary>Where its object stands, in the frame of <see cref="PixelPosition"/>.</summary>
    protected virtual Vector2 ObjectPosition => PixelPosition;

    /// <summary>The middle as it is seen, in pixels from the middle of the screen.</summary>
    protected Vector2 ShownPosition => _shownOffset + (_shownScale * PixelPosition);

    /// <summary>The middle as it is seen, in pixels from the lower left corner of the screen.</summary>
    public Vector2 ScreenMiddle => ShownPosition + (new Vector2(Screen.Width, Screen.Height) / 2);

    /// <summary>In pixels of the screen.</summary>
    protected Vector2 ShownSize => _shownScale * Size(false);

    /// <summary>The size as laid out.</summary>
    public virtual Vector2 Size(bool inPoints) => inPoints ? PixelSize / PixelScale : PixelSize;

    /// <summary>Works out size and place, then those of all below it. Without a parent it stands on the screen.</summary>
    public virtual void Layout(Control? parent)
    {
        var opacity = parent == null ? Alpha : parent.FinalAlpha * Alpha;
        if (opacity == 0 && FinalAlpha == 0)
        {
            // What has been switched on below it since doesn't know yet that nobody may see it.
            LayoutChildren();
            return;
        }

        FinalAlpha = opacity;

        var screen = Surroundings;
        var growsAlong = parent != null && (Anchor[0] == AnchorRule.RATIO || Anchor[1] == AnchorRule.RATIO);
        var parentRatio = growsAlong ? parent!.Ratio : Vector2.One;
        var parentSize = parent?.PixelSize ?? screen;
        _finalScaleType = ScaleTypeIn(parent?.ScaleType ?? BigScale);
        var scale = PixelScale;
        PixelSize = SizeIn(parentSize, parentRatio, scale);
        PixelPosition = (parent?.PixelPosition ?? Vector2.Zero) + new Vector2(
            Offset(Anchor[0], parentSize.X, PixelSize.X, BorderMin.X, BorderMax.X, DesignSize.X, parentRatio.X, scale),
            Offset(Anchor[1], parentSize.Y, PixelSize.Y, BorderMin.Y, BorderMax.Y, DesignSize.Y, parentRatio.Y, scale));
        if (RoundPixel)
        {
            var toCorner = (screen - Size(false)) / 2;
            var corner = PixelPosition + toCorner;
            PixelPosition = new Vector2(MathF.Floor(corner.X + 0.5f), MathF.Floor(corner.Y + 0.5f)) - toCorner;
        }

        FollowScale(parent);
        MoveObject(parent);
        OnLayout();
        LayoutChildren();
    }

    /// <summary>Size and place are known, those of the children aren't: containers set them up here.</summary>
    public virtual void OnLayout() { }

    /// <summary>The size it would get under this parent now.</summary>
    public Vector2 ExpectedSize(Control? parent, bool inPoints) => parent == null ? Size(inPoints) : ExpectedSize(parent.PixelSize, parent.Ratio, inPoints);

    public Vector2 ExpectedSize(Vector2 parentSize, Vector2 parentRatio, bool inPoints)
    {
        var scale = PixelScale;
        var expected = SizeIn(parentSize, parentRatio, scale);
        return inPoints ? expected / scale : expected;
    }

    /// <summary>The size that holds all active children.</summary>
    /// <param name="selfInclude">At least the control's own design size.</param>
    public Vector2 SufficientSize(bool selfInclude, bool inPoints)
    {
        var scale = PixelScale;
        var needed = selfInclude ? DesignSize * scale : Vector2.Zero;
        for (var i = 0; i < SceneObject.Children.Count; i++)
        {
            var child = SceneObject.Children[i];
            if (child.Active && child.Get<Control>() is { } control)
                needed = Vector2.Max(needed, control.SufficientSize(true, false) + ((control.BorderMin + control.BorderMax) * scale));
        }

        return inPoints ? needed / scale : needed;
    }

    /// <summary>The nearest length that is whole in device pixels, halves upwards; both in points.</summary>
    public float WholePixel(float x)
    {
        var scale = (double)PixelScale;
        var pixels = scale * x;
        return pixels == Math.Floor(pixels) ? x : (float)(Math.Floor(pixels + 0.5) / scale);
    }

    /// <summary>Twice a whole length: its middle stands on a pixel's edge.</summary>
    public float EvenSize(float x) => 2 * WholePixel((x / 2) + 0.5f);

    public Vector2 WholeVector(float x, float y) => new(WholePixel(x), WholePixel(y));
    public Vector2 WholeVector(Vector2 v) => WholeVector(v.X, v.Y);

    private static float Offset(AnchorRule anchor, float parentSize, float size, float borderMin,
        float borderMax, float designSize, float parentRatio, float scale) => anchor switch
        {
            AnchorRule.MIN_SIDE => (size / 2) - (parentSize / 2) + (borderMin * scale),
            AnchorRule.MAX_SIDE => (parentSize / 2) - (size / 2) - (borderMax * scale),
            AnchorRule.RATIO => (parentRatio * ((designSize / 2) + borderMin) * scale) - (parentSize / 2),
            AnchorRule.BOTH_SIDE or AnchorRule.CENTER => ((borderMin / 2) - (borderMax / 2)) * scale,
            _ => 0,
        };

    private int ScaleTypeIn(int parentType) => Math.Clamp(parentType + (int)RelativeScale, SmallScale, BigScale);

    private Vector2 SizeIn(Vector2 parentSize, Vector2 parentRatio, float scale)
    {
        var wanted = new Vector2(
            Length(Anchor[0], parentSize.X, parentRatio.X, DesignSize.X, BorderMin.X + BorderMax.X, scale),
            Length(Anchor[1], parentSize.Y, parentRatio.Y, DesignSize.Y, BorderMin.Y + BorderMax.Y, scale));
        if (!KeepProportions || InitialSize.LengthSquared() < Nothing)
            return wanted;

        // An axis without an initial size has no say.
        var growthX = InitialSize.X > 0 ? wanted.X / InitialSize.X : wanted.Y / InitialSize.Y;
        var growthY = InitialSize.Y > 0 ? wanted.Y / InitialSize.Y : growthX;
        return InitialSize * Math.Min(growthX, growthY);
    }

    private static float Length(AnchorRule anchor, float parentSize, float parentRatio, float designSize, float borders, float scale) => anchor switch
    {
        AnchorRule.BOTH_SIDE => parentSize - (borders * scale),
        AnchorRule.RATIO => parentRatio * designSize * scale,
        _ => designSize * scale,
    };

    private void FollowScale(Control? parent)
    {
        if (parent == null)
        {
            (_shownScale, _shownOffset) = (Vector2.One, Vector2.Zero);
            return;
        }

        (_shownScale, _shownOffset) = (parent._shownScale, parent._shownOffset);
        var scale = parent.SceneObject.LocalScale;
        if (scale.X == 1 && scale.Y == 1)
            return;

        // The parent's object stretches what it holds about itself.
        var own = new Vector2(scale.X, scale.Y);
        _shownOffset += _shownScale * parent.ObjectPosition * (Vector2.One - own);
        _shownScale *= own;
    }

    private void MoveObject(Control? parent)
    {
        var origin = parent?.ObjectPosition ?? (SceneObject.Parent is { } above ? new(above.Position.X, above.Position.Y) : Vector2.Zero);
        var local = new Vector3(PixelPosition - origin, SceneObject.LocalPosition.Z);
        if ((local - _localPosition).LengthSquared() < Nothing)
            return;
        _localPosition = local;
        SceneObject.LocalPosition = local;
    }

    private void LayoutChildren()
    {
        // By index: what a child's layout adds is laid out with the others.
        var children = SceneObject.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Active && children[i].Get<Control>() is { } child)
                child.Layout(this);
    }
}
