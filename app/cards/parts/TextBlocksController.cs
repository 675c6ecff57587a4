using Ostrel.Markdown;

namespace Ostrel.NoctovaPro;

/// <summary>Texts of a card, block by block, as items for its list.</summary>
public sealed class TextBlocksController : Component
{
    // From the template.
    public Template? _titleTemplate { get; set; }

    /// <summary>Points above the first text below a title.</summary>
    public float _spaceWithTitle { get; set; }

    /// <summary>Points above the first text otherwise.</summary>
    public float _spaceWithoutTitle { get; set; }

    /// <summary>A link in a text was tapped.</summary>
    public HrefClickedEventHandler? HrefClicked { get; set; }

    /// <summary>A title counts as one.</summary>
    public int BlocksCount => 0;

    /// <param name="infoBlocks">Null or empty leaves nothing, not even the title.</param>
    /// <param name="title">May be empty.</param>
    public void Init(IBlock[]? infoBlocks, string? title)
    {
    }

    /// <summary>Null where nothing can show the block.</summary>
    public Control? GetBlock(int i) => null;

    /// <summary>Lays a block out and says how high it is. Points.</summary>
    public float GetHeight(int i, float width, float height) => 0;
}
