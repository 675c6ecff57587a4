using Ostrel.Interface.Blocks;
using Ostrel.Markdown;

namespace Ostrel.NoctovaPro;

/// <summary>Texts of a card, block by block, as items for its list.</summary>
public sealed class TextBlocksController : Component
{
    private InfoBlock?[] _blocks = [];

    // From the template.
    public Template? TitleTemplate { get; set; }

    /// <summary>Points above the title.</summary>
    public float SpaceAboveTitle { get; set; }

    /// <summary>Points above the first text below a title.</summary>
    public float SpaceWithTitle { get; set; }

    /// <summary>Points above the first text otherwise.</summary>
    public float SpaceWithoutTitle { get; set; }

    /// <summary>Points above all others.</summary>
    public float SpaceBetween { get; set; }

    /// <summary>A link in a text was tapped.</summary>
    public HrefClickedEventHandler? HrefClicked { get; set; }

    /// <summary>A title counts as one.</summary>
    public int BlocksCount => _blocks.Length;

    /// <param name="infoBlocks">Null or empty leaves nothing, not even the title.</param>
    /// <param name="title">May be empty.</param>
    public void Init(IBlock[]? infoBlocks, string? title)
    {
        DestroyAllTextBlocks();
        if (infoBlocks is not { Length: > 0 })
            return;
        var first = string.IsNullOrEmpty(title) ? 0 : 1;
        _blocks = new InfoBlock?[infoBlocks.Length + first];
        if (first == 1)
            _blocks[0] = Make(TitleTemplate, new Markdown.TextBlock(title!), SpaceAboveTitle);
        for (var i = 0; i < infoBlocks.Length; i++)
            _blocks[i + first] = Make(BlockProvider.Template(infoBlocks[i], BlockProvider.TemplateType.InfoCard), infoBlocks[i],
                i > 0 ? SpaceBetween : first == 1 ? SpaceWithTitle : SpaceWithoutTitle);
    }

    /// <summary>Null where nothing can show the block.</summary>
    public InfoBlock? GetBlock(int i) => i >= 0 && i < _blocks.Length ? _blocks[i] : null;

    /// <summary>Lays a block out and says how high it is. Points.</summary>
    public float GetHeight(int i, float width, float height)
    {
        if (GetBlock(i) is not { } block)
            return 0;
        block.UpdateSize(width, height);
        return block.Height;
    }

    public void DestroyAllTextBlocks()
    {
        foreach (var block in _blocks)
            block?.SceneObject.Destroy();
        _blocks = [];
    }

    // Switched off: the list switches on what it shows.
    private InfoBlock? Make(Template? template, IBlock text, float topSpace)
    {
        if (template?.Create(SceneObject).Get<InfoBlock>() is not { } block)
            return null;
        if (block is TextInfoBlock links)
            links.OpenHref += (_, link) => HrefClicked?.Invoke(link.Href);
        UIUtils.ChangeStyleRecursively(block.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        block.TopSpace = topSpace;
        block.Init(text);
        block.SceneObject.Active = false;
        return block;
    }
}
