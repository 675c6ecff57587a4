namespace Ostrel.NoctovaPro;

public delegate void SearchTagClickHandler(string tag);

/// <summary>Words to search for, as buttons side by side. It grows by each new row.</summary>
public sealed class SearchPopularTags : Control
{
    // Where the next one begins.
    private float _leftBorder;
    private float _topBorder;

    public event SearchTagClickHandler? SearchTagClick;

    /// <summary>A button with a text named "Text".</summary>
    public Template? TagTemplate { get; set; }

    // Points between the words, and between their rows.
    public float LeftSpace { get; set; }
    public float TopSpace { get; set; }

    public void CreateTag(string title)
    {
        if (TagTemplate?.Create(SceneObject).Get<Button>() is not { } tag || tag.GetChildRecursively<SpriteText>("Text") is not { } text)
            return;
        text.Text = title;
        tag.OnButtonClick = _ => SearchTagClick?.Invoke(title);
        UIUtils.ChangeStyleRecursively(tag.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        LayoutTag(tag, text.GetTextSizeSimple(title).X + (2 * text.BorderMin.X));
    }

    private void LayoutTag(Button tag, float width)
    {
        tag.DesignSize = tag.DesignSize with { X = width };
        if (PixelSize.X / PixelScale < width + _leftBorder + LeftSpace)
        {
            var row = tag.DesignSize.Y + TopSpace;
            (_leftBorder, _topBorder) = (0, _topBorder + row);
            DesignSize = DesignSize with { Y = DesignSize.Y + row };
        }

        tag.BorderMin = tag.BorderMin with { X = _leftBorder };
        tag.BorderMax = tag.BorderMax with { Y = _topBorder };
        _leftBorder += width + LeftSpace;
    }
}
