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
    public TypeIconLoader? TypeIconLoader { get; set; }

    public ITimeProvider? TimeProvider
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

    public Button? ShareButton { get; set; }
    public Control? IconContainer { get; set; }
    public SpriteBase? EyeIcon { get; set; }
    public SpriteBase? BinocularIcon { get; set; }
    public SpriteBase? TelescopeIcon { get; set; }
    public SpriteText? TitleText { get; set; }
    public SpriteText? CommentText { get; set; }

    /// <summary>The top borders of name and comment, with one line of name (big, small) and with two (small, big).</summary>
    public float TitleBigBorder { get; set; }
    public float TitleSmallBorder { get; set; }
    public float CommentBigBorder { get; set; }
    public float CommentSmallBorder { get; set; }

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
            if (IconContainer is not { } container)
                return;
            if (container.SceneObject.Children is [var old, ..])
                old.Destroy();
            if (value?.Create(container.SceneObject).Get<Colored>() is { } icon)
                icon.ColorTag = MagnitudeOnColor;
            Recolor(container);
        }
    }

    public (bool Eye, bool Binoculars, bool Telescope) Visibility
    {
        set
        {
            Mark(EyeIcon, value.Eye);
            Mark(BinocularIcon, value.Binoculars);
            Mark(TelescopeIcon, value.Telescope);
        }
    }

    public void Init(IObjectInfoProvider infoProvider, SkyParams param)
    {
        TypeIconLoader ??= ServiceInitializer.Instance<ElementIcons>()?.ObjectTypeIconLoader;
        Init(infoProvider.Title, infoProvider.Comment, infoProvider.TypeIcon, infoProvider.Visibility(param));
        (_param, GetVisibility) = (param, jd => infoProvider.Visibility(new(jd, _param)));
    }

    public void Init(IEventInfoProvider infoProvider, SkyParams param)
    {
        TypeIconLoader ??= ServiceInitializer.Instance<ElementIcons>()?.EventTypeIconLoader;
        Init(infoProvider.Title, infoProvider.Comment, infoProvider.TypeIcon, infoProvider.Visibility(param));
        (_param, GetVisibility) = (param, jd => infoProvider.Visibility(new(jd, _param)));
    }

    /// <param name="iconType">The name of the kind.</param>
    public void Init(string title, string comment, string iconType, (bool Eye, bool Binoculars, bool Telescope) visibility)
    {
        (_title, _comment) = (title, comment);
        UpdateTitle();
        IconTemplate = TypeIconLoader?.GetLargeTypeIconTemplate(iconType);
        Visibility = visibility;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (PixelSize == _prevSize)
            return;
        _prevSize = PixelSize;
        UpdateTitle();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (ShareButton != null)
            ShareButton.OnButtonClick = button => ShareClicked?.Invoke(button);
    }

    protected override void OnDestroy()
    {
        TimeProvider = null;
        base.OnDestroy();
    }

    private static void Recolor(Control control) => UIUtils.ColorizeRecursively(control.SceneObject, Styles.Instance.ColorByKey);

    private static void Mark(SpriteBase? icon, bool isOn)
    {
        var tag = isOn ? MagnitudeOnColor : MagnitudeOffColor;
        if (icon == null || icon.ColorTag == tag)
            return;
        icon.ColorTag = tag;
        icon.ColorizeByTag(Styles.Instance.ColorByKey);
    }

    /// <summary>With the present, which comes every frame, once a second.</summary>
    private void OnTimeChanged(double jd)
    {
        if (GetVisibility == null || (TimeProvider!.Now && Math.Abs(jd - _markedJd) < AstroConstants.Second))
            return;
        _markedJd = jd;
        Visibility = GetVisibility(jd);
    }

    /// <summary>A name of two lines moves closer to the top, and the comment further down. Longer ones are cut.</summary>
    private void UpdateTitle()
    {
        CommentText?.Text = _comment;
        if (TitleText is not { } title)
            return;
        title.HasVerticalLimit = false;
        title.Text = _title;
        title.SetExpectedWidth(Size(true).X - title.BorderMin.X - title.BorderMax.X);
        var (height, line) = (title.DesignSize.Y, title.GetTextSizeSimple("1").Y);
        if (height == 0)
            return;
        var isOneLine = height <= OneLine * line || MathF.Floor(Math.Min(height, 2 * line)) + TitleSmallBorder > CommentBigBorder;

        // Larger letters grow upwards: the comment keeps its place.
        var growth = line * (1 - (100f / FontSizeAccessibility.Modifier(100)));
        title.BorderMax = title.BorderMax with { Y = isOneLine ? TitleBigBorder - growth : TitleSmallBorder };
        CommentText?.BorderMax = CommentText.BorderMax with { Y = isOneLine ? CommentSmallBorder : CommentBigBorder };
        if (!isOneLine && height <= TwoLines * line)
            return;
        title.HasVerticalLimit = true;
        title.DesignSize = title.DesignSize with { Y = isOneLine ? Tight * line : Math.Min(TwoLines * line, CommentBigBorder - TitleSmallBorder - Air) };
    }
}
