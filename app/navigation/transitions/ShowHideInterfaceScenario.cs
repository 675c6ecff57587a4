/*
 * Plays one timeline of 30 frames that brings the controls over the sky in or takes them out, the
 * direction fixed by IsShow. UpdateRightBeforeAnimation looks for the sprite of a minimized panel
 * and sets up the movements for it. Update then plays them for each progress, and
 * RecalcFinishUpdate puts everything at its end. Both report through Updated.
 */
namespace Ostrel.NoctovaPro;

/// <summary>All controls leave the sky, or come back. A minimized panel goes in place of the main buttons.</summary>
public sealed class ShowHideInterfaceScenario : PictureScenario
{
    public const float DefaultTime = 1 / 6f;

    private const int FrameCount = 30;

    private Sprite? _toSprite;
    private float _progress;

    public ShowHideInterfaceScenario(bool isShow) : base(FrameCount, DefaultTime) => IsShow = isShow;

    /// <summary>After every step: the minimized panel's picture, if there is one, and how far all is.</summary>
    public event Action<Control?, float>? Updated;

    public bool IsShow { get; }

    // The strip stays, also where nobody sees it.
    public override Sprite? RemainingSprite => _toSprite;

    public override void UpdateZOrders(Control? from, Control? to) => SetDepth(to, InFront);

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        if (MinimizeScenario.GetMinimizedPanelSpriteIndex(PlaceholderSprites) is { } index)
            _toSprite = PlaceholderSprites![index];
        PrepareAnimationParams(from, _toSprite);
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        ForgetMovements();
        if (to != null)
        {
            // The start counts from the middle of the parent: with a height of 800 and an upper
            // border of 700 it is 400 - 700 = -300. The end is a function, worked out here for the
            // curve and once more at the finish.
            Move(0, FrameCount, (ParentSize(to).Y / 2) - to.BorderMax.Y,
                () => AnimationScenarioHelper.CalcMinimizedPanelY(ParentSize(to), isMinimized: true, IsShow),
                y => AnimationScenarioHelper.SetInterfacePartY(to, y, 1, ParentSize(to), forceFullscreenWidth: false));
            if (AnimationScenarioHelper.GetMinimizedPanelTop(to) is { } top)
                Move(0, FrameCount, IsShow ? 0 : 1, () => IsShow ? 1 : 0, progress => top.ShowProgress = progress);
        }
        else
        {
            MoveMainButtons(IsShow, 0, FrameCount);
            MoveFastSettings(IsShow, 0, 29);
        }

        MoveTimeMachine(IsShow, 0, 24);
        FadeFloatingButton(0, FrameCount);
    }

    public override void Update(float progress)
    {
        _progress = progress;
        MoveAll(Time * progress);
        Updated?.Invoke(_toSprite, _progress);
    }

    public override void RecalcFinishUpdate()
    {
        // The last height is set first, so that the placeholder's screenshot and layout are
        // updated with the panel already at its end.
        base.RecalcFinishUpdate();
        if (_toSprite != null)
            AnimationScenarioHelper.GetMinimizedPanelPlaceholder(_toSprite)?.UpdateScreenshotAndLayout(ParentSize(_toSprite), IsShow);
        Updated?.Invoke(_toSprite, 1);
    }
}
