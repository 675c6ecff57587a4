using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Whether the bare eye, binoculars and a telescope show it at a Julian date.</summary>
public delegate (bool Eye, bool Binoculars, bool Telescope) GetVisibilityDelegate(double jd);

/// <summary>The top of an info card: kind, name and comment, what is needed to see it at the shown moment, and the share button.</summary>
public sealed class InfoCardHeader : Control
{
    private const string MagnitudeOnColor = "InfoCardIconOnColor";
    private const string MagnitudeOffColor = "InfoCardIconOffColor";

    // Up to here a text counts as one line, or as two; one that has to be cut keeps so much room.
    private const float OneLine = 1.5f;
    private const float TwoLines = 2.5f;

    // The room for a name that has to shrink to a line.
    private const float Tight = 1.05f;

    // Points between a name that has to shrink to its room and the marks below it.
    private const float Air = 6;

    private Vector2 _prevSize;
    private SkyParams _param;
    private double _markedJd;
    private string _title = "";
    private string _comment = "";

    /// <summary>The icons of all kinds; those of the program when none is given.</summary>
    public TypeIconLoader? typeIconLoader { get; set; }

    public ITimeProvider? timeProvider
    {
        get;
        set
        {
            if (field != null)
                field.TimeChanged -= OnTimeChanged;
            field = value;
            if (value != null)
                value.TimeChanged += OnTimeChanged;
        }
    }

    public Button? shareButton { get; set; }
    public Control? iconContainer { get; set; }
    public SpriteBase? eyeIcon { get; set; }
    public SpriteBase? binocularIcon { get; set; }
    public SpriteBase? telescopeIcon { get; set; }
    public SpriteText? titleText { get; set; }
    public SpriteText? commentText { get; set; }

    /// <summary>The top borders of name and comment, with one line of name (big, small) and with two (small, big).</summary>
    public float titleBigBorder { get; set; }
    public float titleSmallBorder { get; set; }
    public float commentBigBorder { get; set; }
    public float commentSmallBorder { get; set; }

    public Action<Button>? ShareClicked { get; set; }
    public GetVisibilityDelegate? GetVisibility { get; set; }

    public string Title
    {
        set
        {
            _title = value;
            UpdateTitle();
        }
    }

    public string Comment
    {
        set
        {
            _comment = value;
            UpdateTitle();
        }
    }

    public Template? IconTemplate
    {
        set
        {
            if (iconContainer is not { } container)
                return;
            if (container.SceneObject.Children is [var old, ..])
                old.Destroy();
            if (value?.Create(container.SceneObject).Get<Colored>() is { } icon)
                icon.colorTag = MagnitudeOnColor;
            Recolor(container);
        }
    }

    public (bool Eye, bool Binoculars, bool Telescope) Visibility
    {
        set
        {
            Mark(eyeIcon, value.Eye);
            Mark(binocularIcon, value.Binoculars);
            Mark(telescopeIcon, value.Telescope);
        }
    }

    public void Init(IObjectInfoProvider infoProvider, SkyParams param)
    {
        typeIconLoader ??= ServiceInitializer.Instance<ElementIcons>()?.objectTypeIconLoader;
        Init(infoProvider.Title, infoProvider.Comment, infoProvider.TypeIcon, infoProvider.Visibility(param));
        (_param, GetVisibility) = (param, jd => infoProvider.Visibility(new(jd, _param)));
    }

    public void Init(IEventInfoProvider infoProvider, SkyParams param)
    {
        typeIconLoader ??= ServiceInitializer.Instance<ElementIcons>()?.eventTypeIconLoader;
        Init(infoProvider.Title, infoProvider.Comment, infoProvider.TypeIcon, infoProvider.Visibility(param));
        (_param, GetVisibility) = (param, jd => infoProvider.Visibility(new(jd, _param)));
    }

    /// <param name="iconType">The name of the kind.</param>
    public void Init(string title, string comment, string iconType, (bool Eye, bool Binoculars, bool Telescope) visibility)
    {
        (_title, _comment) = (title, comment);
        UpdateTitle();
        IconTemplate = typeIconLoader?.GetLargeTypeIconTemplate(iconType);
        Visibility = visibility;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (size == _prevSize)
            return;
        _prevSize = size;
        UpdateTitle();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (shareButton != null)
            shareButton.OnButtonClick = button => ShareClicked?.Invoke(button);
    }

    protected override void OnDestroy()
    {
        timeProvider = null;
        base.OnDestroy();
    }

    private static void Recolor(Control control) => UIUtils.ColorizeRecursively(control.SceneObject, Styles.Instance.ColorByKey);

    private static void Mark(SpriteBase? icon, bool isOn)
    {
        var tag = isOn ? MagnitudeOnColor : MagnitudeOffColor;
        if (icon == null || icon.colorTag == tag)
            return;
        icon.colorTag = tag;
        icon.ColorizeByTag(Styles.Instance.ColorByKey);
    }

    /// <summary>With the present, which comes every frame, once a second.</summary>
    private void OnTimeChanged(double jd)
    {
        if (GetVisibility == null || (timeProvider!.Now && Math.Abs(jd - _markedJd) < AstroConstants.Second))
            return;
        _markedJd = jd;
        Visibility = GetVisibility(jd);
    }

    /// <summary>A name of two lines moves closer to the top, and the comment further down. Longer ones are cut.</summary>
    private void UpdateTitle()
    {
        commentText?.Text = _comment;
        if (titleText is not { } title)
            return;
        title.HasVerticalLimit = false;
        title.Text = _title;
        title.SetExpectedWidth(Size(true).X - title.BorderMin.X - title.BorderMax.X);
        var (height, line) = (title.DesignSize.Y, title.GetTextSizeSimple("1").Y);
        if (height == 0)
            return;
        var isOneLine = height <= OneLine * line || MathF.Floor(Math.Min(height, 2 * line)) + titleSmallBorder > commentBigBorder;

        // Larger letters grow upwards: the comment keeps its place.
        var growth = line * (1 - (100f / FontSizeAccessibility.Modifier(100)));
        title.BorderMax = title.BorderMax with { Y = isOneLine ? titleBigBorder - growth : titleSmallBorder };
        commentText?.BorderMax = commentText.BorderMax with { Y = isOneLine ? commentSmallBorder : commentBigBorder };
        if (!isOneLine && height <= TwoLines * line)
            return;
        title.HasVerticalLimit = true;
        title.DesignSize = title.DesignSize with { Y = isOneLine ? Tight * line : Math.Min(TwoLines * line, commentBigBorder - titleSmallBorder - Air) };
    }
}
