/*
 * Holds what blocks with a text share: Init fills Text, UpdateSize wraps it to the given width,
 * and the spacing properties set its margins. OpenHref events of Text are raised again as the
 * block's own, through a handler attached on enable and removed on disable. Subclasses with
 * another layout, such as TextImageBlock, call Wrap themselves.
 */
using Ostrel.Markdown;

namespace Ostrel.Interface.Blocks;

/// <summary>A block with a text in which links may stand.</summary>
public abstract class TextInfoBlock : InfoBlock
{
    public event Action<SpriteText, OpenHrefEventsArg>? OpenHref;

    public SpriteText? Text { get; set; }

    public override float TopSpace
    {
        get => base.TopSpace;
        set
        {
            base.TopSpace = value;
            SetTop(Text, value);
        }
    }

    public override float BottomSpace
    {
        get => base.BottomSpace;
        set
        {
            base.BottomSpace = value;
            SetBottom(Text, value);
        }
    }

    public override float Height => HeightWith(Text);

    public override void Init(IBlock block) => Text?.Text = block.Text;

    public override void UpdateSize(float width, float height)
    {
        Wrap(width);
        base.UpdateSize(width, height);
    }

    /// <summary>Restyles it. An empty text takes no room.</summary>
    public void UpdateTextMaterial()
    {
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (Text is { Text.Length: 0 })
            Text.DesignSize = Text.DesignSize with { Y = 0 };
    }

    public void UpdateFontSizeTag(string newTag) => Text?.CharacterSizeTag = newTag;

    protected void Wrap(float width)
    {
        if (Text is not { } shown)
            return;
        // The text's own margins come off first: a width of 300 with borders of 10 and 20 wraps at
        // 270.
        shown.SetExpectedWidth(width - shown.BorderMin.X - shown.BorderMax.X);
        // Has to follow SetExpectedWidth, so that an empty text ends with height 0 whatever the
        // wrapping has set.
        if (shown.Text.Length == 0)
            shown.DesignSize = shown.DesignSize with { Y = 0 };
    }

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        Text?.OpenHref += OnOpenHref;
    }

    public override void OnDisableImplOstrel()
    {
        // Takes the handler off the object that Text holds now, so Text has to stay the same while
        // enabled.
        Text?.OpenHref -= OnOpenHref;
        base.OnDisableImplOstrel();
    }

    private void OnOpenHref(SpriteText sender, OpenHrefEventsArg link) => OpenHref?.Invoke(sender, link);
}
