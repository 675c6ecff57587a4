using Ostrel.NoctovaPro.Hints;
using Ostrel.Service;

namespace Ostrel.NoctovaPro;

/// <summary>The last page: what stands on the main screen, to try out. One click closes it.</summary>
public sealed class IntroPageHints : IntroPage
{
    private readonly AnimatedFloat _animated = new();
    private float _secondsToHint;

    // From the template.
    public Button CloseButton { get; set; } = null!;
    public HintsSheetControl MainContent { get; set; } = null!;

    /// <summary>A word beside the button, for whoever doesn't find it.</summary>
    public SpriteText CloseButtonHintText { get; set; } = null!;
    public Control CloseButtonHintContainer { get; set; } = null!;

    /// <summary>Seconds.</summary>
    public float CloseButtonHintDelay { get; set; } = 5;
    public float CloseButtonHintAnimationTime { get; set; } = 0.25f;

    public void Close() => Pass();

    /// <summary>It may come while a screen above still covers it.</summary>
    public override void WillOpen() => _secondsToHint = CloseButtonHintDelay;

    public override void OnLayout()
    {
        base.OnLayout();
        if (_animated.Processing)
            CloseButtonHintContainer.Alpha = _animated.Update(Clock.Delta);
    }

    protected override void Init()
    {
        SetTexts(Localization.Localize("HINTS_TITLE_1"), Localization.Localize("HINTS_TITLE_2"), "", "", "");
        CloseButtonHintText.Text = Localization.Localize("HINTS_CLOSE");
        CloseButtonHintContainer.Alpha = 0;
        CloseButton.OnButtonClick = _ => Close();
    }

    /// <summary>In every frame: the time machine may be opened, and takes more room then.</summary>
    protected override void ChangeLayout()
    {
        var points = Size(inPoints: true);
        var side = Math.Max(ContentBorder, WholePixel((points.X - WidestText) / 2));
        (Content.BorderMin, Content.BorderMax) = (new(side, 0), new(side, 0));
        Place(points.X - (2 * side), 0);
        var isCompact = points.Y < MainContent.FullDesignSize + (2 * IndentForSmallScreens);
        if (isCompact)
            Place(points.X - (2 * side), IndentForSmallScreens);
        MainContent.ChangeLayout(isCompact);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RemoteConfig.Instance?.OnFetchComplete += UpdatePage;
        UpdatePage();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_secondsToHint <= 0)
            return;
        _secondsToHint -= Clock.Delta;
        if (_secondsToHint <= 0)
            _animated.StartAnimation(1, 0, Curve.InOutCubic, CloseButtonHintAnimationTime);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (RemoteConfig.HasInstance)
            RemoteConfig.Instance!.OnFetchComplete -= UpdatePage;
    }

    private void UpdatePage() => IsPassed |= RemoteConfig.Instance?.GetValue<bool>("hide_intro_hint") == true;

    /// <summary>Titles, and the sheet in the rest.</summary>
    /// <param name="indent">So much closer to each other and to the edges.</param>
    private void Place(float width, float indent)
    {
        var room = width - TitlesSideOffsetInPortrait;
        Title.BorderMax = new(TitlesSideOffsetInPortrait, TitleUpperOffset - indent);
        Title.SetExpectedWidth(room);
        Subtitle.BorderMax = new(TitlesSideOffsetInPortrait, Even(Title.BorderMax.Y + Title.DesignSize.Y + SubtitleUpperOffset));
        Subtitle.SetExpectedWidth(room);
        var top = Even(Subtitle.BorderMax.Y + Subtitle.DesignSize.Y + DescriptionBorder - indent);
        (MainContent.BorderMin, MainContent.BorderMax) = (new(0, DescriptionBorder - indent), new(0, top));
    }
}
