using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Names the event whose map is shown: its kind, and what takes part.</summary>
public sealed class EventVisibilityMapHeader : Control
{
    // Up to here a title counts as one line, or as two; one that has to be cut keeps so much room.
    private const float OneLine = 1.5f, TwoLines = 2.5f;

    private const float Inside = 4;

    private Vector2 _prevSize;
    private float _leastHeight;

    // Set in the template.
    public Control IconContainer { get; set; } = null!;
    public SpriteText TitleText { get; set; } = null!;
    public SpriteText CommentText { get; set; } = null!;

    /// <summary>The top borders of title and comment, with one line of title (big, small) and with two (small, big).</summary>
    public float TitleBigBorder { get; set; }
    public float TitleSmallBorder { get; set; }
    public float CommentBigBorder { get; set; }
    public float CommentSmallBorder { get; set; }

    public void Init(IEventInfoProvider? infoProvider)
    {
        if (infoProvider == null)
            return;
        UpdateTextsLayout(infoProvider.Title, infoProvider.Comment);
        SetIconTemplate(ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(infoProvider.CurrentEvent));
    }

    /// <summary>Null keeps a text.</summary>
    public void UpdateTextsLayout(string? title, string? comment)
    {
        (title, comment) = (title ?? TitleText.Text, comment ?? CommentText.Text);
        if (title.Length == 0 || comment.Length == 0)
            return;
        TitleText.HasVerticalLimit = false;
        TitleText.Text = title;
        TitleText.SetExpectedWidth(Size(true).X - TitleText.BorderMin.X - TitleText.BorderMax.X);
        CommentText.Text = comment;
        var (height, line) = (TitleText.DesignSize.Y, TitleText.GetTextSizeSimple("1").Y);
        if (height == 0)
            return;
        var isOneLine = height <= OneLine * line;
        TitleText.BorderMax = TitleText.BorderMax with { Y = isOneLine ? TitleBigBorder : TitleSmallBorder };
        if (height > TwoLines * line)
        {
            TitleText.HasVerticalLimit = true;
            TitleText.DesignSize = TitleText.DesignSize with { Y = height = TwoLines * line };
        }

        // Larger letters push the comment down and the lower edge with it.
        var top = Math.Max(isOneLine ? CommentSmallBorder : CommentBigBorder, TitleText.BorderMax.Y + MathF.Floor(height));
        var below = CommentText.GetTextSizeSimple("1").Y;
        (CommentText.BorderMax, CommentText.DesignSize) = (CommentText.BorderMax with { Y = top }, CommentText.DesignSize with { Y = MathF.Ceiling(below) });
        _leastHeight = _leastHeight == 0 ? DesignSize.Y : _leastHeight;
        DesignSize = DesignSize with { Y = Math.Max(_leastHeight, top + MathF.Ceiling(below) + Inside) };
    }

    public void SetIconTemplate(Template? template)
    {
        if (IconContainer.SceneObject.Children is [var old, ..])
            old.Destroy();
        if (template?.Create(IconContainer.SceneObject).Get<Colored>() is { } icon)
            icon.ColorTag = "InfoCardIconOnColor";
        UIUtils.ColorizeRecursively(IconContainer.SceneObject, Styles.Instance.ColorByKey);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if ((PixelSize - _prevSize).LengthSquared() < 1e-10f)
            return;
        _prevSize = PixelSize;
        UpdateTextsLayout(null, null);
    }
}
