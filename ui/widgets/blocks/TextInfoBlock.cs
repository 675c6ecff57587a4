using Ostrel.Markdown;

namespace Ostrel.Interface.Blocks;

/// <summary>A block with a text in which links may stand.</summary>
public abstract class TextInfoBlock : InfoBlock
{
    public event Action<SpriteText, OpenHrefEventsArg>? OpenHref;

    public SpriteText? text { get; set; }

    public override float TopSpace
    {
        get => base.TopSpace;
        set
        {
            base.TopSpace = value;
            SetTop(text, value);
        }
    }

    public override float BottomSpace
    {
        get => base.BottomSpace;
        set
        {
            base.BottomSpace = value;
            SetBottom(text, value);
        }
    }

    public override float Height => HeightWith(text);

    public override void Init(IBlock block) => text?.Text = block.Text;

    public override void UpdateSize(float width, float height)
    {
        Wrap(width);
        base.UpdateSize(width, height);
    }

    /// <summary>Restyles it. An empty text takes no room.</summary>
    public void UpdateTextMaterial()
    {
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (text is { Text.Length: 0 })
            text.DesignSize = text.DesignSize with { Y = 0 };
    }

    public void UpdateFontSizeTag(string newTag) => text?.characterSizeTag = newTag;

    protected void Wrap(float width)
    {
        if (text is not { } shown)
            return;
        shown.SetExpectedWidth(width - shown.BorderMin.X - shown.BorderMax.X);
        if (shown.Text.Length == 0)
            shown.DesignSize = shown.DesignSize with { Y = 0 };
    }

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        text?.OpenHref += OnOpenHref;
    }

    public override void OnDisableImplOstrel()
    {
        text?.OpenHref -= OnOpenHref;
        base.OnDisableImplOstrel();
    }

    private void OnOpenHref(SpriteText sender, OpenHrefEventsArg link) => OpenHref?.Invoke(sender, link);
}
