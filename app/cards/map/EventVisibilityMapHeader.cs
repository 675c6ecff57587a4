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
    public Control iconContainer { get; set; } = null!;
    public SpriteText titleText { get; set; } = null!;
    public SpriteText commentText { get; set; } = null!;

    /// <summary>The top borders of title and comment, with one line of title (big, small) and with two (small, big).</summary>
    public float titleBigBorder { get; set; }
    public float titleSmallBorder { get; set; }
    public float commentBigBorder { get; set; }
    public float commentSmallBorder { get; set; }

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
        (title, comment) = (title ?? titleText.Text, comment ?? commentText.Text);
        if (title.Length == 0 || comment.Length == 0)
            return;
        titleText.HasVerticalLimit = false;
        titleText.Text = title;
        titleText.SetExpectedWidth(Size(true).X - titleText.BorderMin.X - titleText.BorderMax.X);
        commentText.Text = comment;
        var (height, line) = (titleText.DesignSize.Y, titleText.GetTextSizeSimple("1").Y);
        if (height == 0)
            return;
        var isOneLine = height <= OneLine * line;
        titleText.BorderMax = titleText.BorderMax with { Y = isOneLine ? titleBigBorder : titleSmallBorder };
        if (height > TwoLines * line)
        {
            titleText.HasVerticalLimit = true;
            titleText.DesignSize = titleText.DesignSize with { Y = height = TwoLines * line };
        }

        // Larger letters push the comment down and the lower edge with it.
        var top = Math.Max(isOneLine ? commentSmallBorder : commentBigBorder, titleText.BorderMax.Y + MathF.Floor(height));
        var below = commentText.GetTextSizeSimple("1").Y;
        (commentText.BorderMax, commentText.DesignSize) = (commentText.BorderMax with { Y = top }, commentText.DesignSize with { Y = MathF.Ceiling(below) });
        _leastHeight = _leastHeight == 0 ? DesignSize.Y : _leastHeight;
        DesignSize = DesignSize with { Y = Math.Max(_leastHeight, top + MathF.Ceiling(below) + Inside) };
    }

    public void SetIconTemplate(Template? template)
    {
        if (iconContainer.SceneObject.Children is [var old, ..])
            old.Destroy();
        if (template?.Create(iconContainer.SceneObject).Get<Colored>() is { } icon)
            icon.colorTag = "InfoCardIconOnColor";
        UIUtils.ColorizeRecursively(iconContainer.SceneObject, Styles.Instance.ColorByKey);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if ((size - _prevSize).LengthSquared() < 1e-10f)
            return;
        _prevSize = size;
        UpdateTextsLayout(null, null);
    }
}
