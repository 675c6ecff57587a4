/*
 * Holds what opening and closing a panel over another have in common: three sprites, the curves
 * that move them, and their release. Subclasses choose which panel goes behind through
 * ShowPictures, shape the movement through Slide and the blur through BlurBehind, and set
 * BehindScale and MovingScale after the base PrepareAnimationParams. Preparation must come before
 * Update, since the curves are null until then.
 */
namespace Ostrel.NoctovaPro;

/// <summary>From one panel to another: one comes in from the side or leaves there, the other sinks back behind it and blurs, or comes forward.</summary>
public abstract class PanelChangeScenario : PictureScenario
{
    public const float DefaultTime = 0.8f;

    private const int FrameCount = 36;

    // Frames of the timeline.
    protected const int Begins = 4;
    protected const int Rests = 22;
    protected const int BlurEnds = 24;
    private const int ButtonChanges = 11;

    // Of the width.
    protected const float Beyond = 1.1f;
    protected const float MiddleShare = 0.09800531f;
    protected const float MiddleSlope = 1.61913f;
    protected const float SunkScale = 0.75f;

    private Sprite? _behind;
    private Sprite? _interface;
    private Sprite? _content;

    protected PanelChangeScenario() : base(FrameCount, DefaultTime)
    {
        // NavigationStep is abstract, so it is read inside a lambda: while this constructor runs,
        // the derived one hasn't run its body yet.
        Do(ButtonChanges, () => FloatingButtonInnerAnimation);
        Do(Begins, () => NavigationStep);
    }

    protected SimpleCubicHermiteSpline BehindScale { get; set; } = null!;
    protected SimpleCubicHermiteSpline MovingScale { get; set; } = null!;
    protected SimpleCubicHermiteSpline InterfacePlace { get; set; } = null!;
    protected SimpleCubicHermiteSpline? ContentPlace { get; set; }

    // The last two frames move it by less than a row.
    public override float Arrival => (Rests - 2f) / FrameCount;

    /// <summary>Adds or removes the tab that leads back.</summary>
    protected abstract Action? NavigationStep { get; }

    public override void UpdateInitialState(Control? from, Control? to)
    {
        PrepareAnimationParams(from, to);
        base.UpdateInitialState(from, to);
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        // Measures the parent of from, not of to, so from must not be null.
        var width = ParentSize(from!).X;
        if (Device.IsPortrait)
        {
            InterfacePlace = Slide(width / 2, width);
            // A null ContentPlace tells Update to leave the content half alone, also when an
            // earlier run in a wide window had set it.
            ContentPlace = null;
        }
        else
        {
            // The halves come and leave by opposite sides, so their ways have opposite signs.
            var (place, contentPlace, side) = Halves(width);
            (InterfacePlace, ContentPlace) = (Slide(place, side * width), Slide(contentPlace, -side * width));
        }

        ForgetMovements();
        FadeFloatingButton(Begins, Rests);
    }

    public override void Update(float progress)
    {
        var now = Time * progress;
        if (_behind is { } behind)
        {
            // Splits what the scale leaves over between both sides: at 0.75 with a width of 1000,
            // (1 - 0.75) / 2 * 1000 gives a border of 125 left and right.
            var inset = (1 - BehindScale.Calc(now)) / 2 * ParentSize(behind);
            (behind.BorderMin, behind.BorderMax) = (inset, inset);
        }

        if (_interface is { } moving)
        {
            var (size, scale) = (ParentSize(moving), MovingScale.Calc(now));
            AnimationScenarioHelper.SetInterfacePartX(moving, InterfacePlace.Calc(now), scale, size);
            if (ContentPlace != null)
                AnimationScenarioHelper.SetContentPartX(_content, ContentPlace.Calc(now), scale, size);
        }

        BlurBehind(_behind, progress);
        MoveAll(now);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        // The fields are cleared after the release, so a further Update would find no pictures to
        // place.
        ReleaseBlurred(_behind);
        ReleasePictures(_interface, _content);
        (_behind, _interface, _content) = (null, null, null);
        Fill(to);
    }

    /// <summary>A curve to or from a resting place.</summary>
    /// <param name="way">From there to the edge behind which the picture is out of view.</param>
    protected abstract SimpleCubicHermiteSpline Slide(float place, float way);

    protected abstract void BlurBehind(Sprite? picture, float progress);

    protected void ShowPictures(Texture? behind, Texture? moving)
    {
        _behind = InitPlaceholderSprite(0, behind);
        _interface = InitPlaceholderSprite(1, moving, Device.IsPortrait ? null : AnimationScenarioHelper.InterfaceHalf);
        // In portrait sprite 1 shows the whole picture and no content sprite is made, so SetDepth
        // below gets null for it.
        if (!Device.IsPortrait)
            _content = InitPlaceholderSprite(2, moving, AnimationScenarioHelper.ContentHalf);
        SetDepth(_behind, Behind);
        SetDepth(_interface, InFront);
        SetDepth(_content, InFront);
    }
}
