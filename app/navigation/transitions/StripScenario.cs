namespace Ostrel.NoctovaPro;

/// <summary>Between a full panel and the strip that is left of it over the sky.</summary>
public abstract class StripScenario : PictureScenario
{
    public const float DefaultTime = 0.8f;

    protected const float ShortestTime = 0.1f;
    private const int FrameCount = 36;

    // Frames of the timeline.
    protected const int Rests = 26;
    protected const int ButtonChanges = 11;

    protected StripScenario(Func<Control?, Texture?>? captureSky) : base(FrameCount, DefaultTime)
    {
        CustomFromCapture = captureSky;
        Do(ButtonChanges, () => FloatingButtonInnerAnimation);
    }

    // The last two frames move it by less than a row.
    public override float Arrival => (Rests - 2f) / FrameCount;

    protected SimpleCubicHermiteSpline PanelHeight { get; set; } = null!;
    protected SimpleCubicHermiteSpline PanelTopProgress { get; set; } = null!;
    protected SimpleCubicHermiteSpline ContentScale { get; set; } = null!;
    protected SimpleCubicHermiteSpline ContentPlace { get; set; } = null!;
    protected Sprite? Sky { get; set; }

    /// <summary>The picture that becomes the strip, or was it. In a wide window it is the half with the controls.</summary>
    protected Sprite? Panel { get; set; }
    protected Sprite? Content { get; set; }

    public override void Update(float progress)
    {
        var now = Time * progress;
        if (Panel is { } picture)
        {
            var size = ParentSize(picture);
            AnimationScenarioHelper.SetInterfacePartY(picture, PanelHeight.Calc(now), 1, size, forceFullscreenWidth: false);
            if (Content != null)
                AnimationScenarioHelper.SetContentPartX(Content, ContentPlace.Calc(now), ContentScale.Calc(now), size);
            AnimationScenarioHelper.GetMinimizedPanelTop(picture)?.ShowProgress = PanelTopProgress.Calc(now);
        }

        CarryNavigation(Panel);
        Fill(Sky);
        UpdateSky(progress);
        MoveAll(now);
    }

    /// <summary>It gets sharp or blurs, and its arrow with it.</summary>
    protected abstract void UpdateSky(float progress);

    /// <param name="first">Of the lent sprites the one for the panel; the one after it is for the other half of a wide window.</param>
    protected void ShowPanel(int first, int second, Texture? picture)
    {
        Panel = InitPlaceholderSprite(first, picture, Device.IsPortrait ? null : AnimationScenarioHelper.InterfaceHalf);
        if (!Device.IsPortrait)
            Content = InitPlaceholderSprite(second, picture, AnimationScenarioHelper.ContentHalf);
    }
}
