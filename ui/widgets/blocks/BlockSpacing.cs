using Ostrel.Markdown;

namespace Ostrel.Interface.Blocks;

/// <summary>The room above each block of an article, which depends on the block before. In points.</summary>
/// <param name="AroundPictures">Pictures keep their distance too.</param>
public sealed record BlockSpacing(float AroundList, float InList, float BetweenHeaderAndText, float BeforeH2, float BeforeH3, bool AroundPictures)
{
    /// <param name="previous">The block shown before; null for the first one.</param>
    public float Above(IBlock block, IBlock? previous)
    {
        var space = (block, previous) switch
        {
            (Markdown.HeaderBlock, Markdown.TextImageBlock) => AroundList,
            (Markdown.HeaderBlock { Level: 2 }, _) => BeforeH2,
            (Markdown.HeaderBlock, _) => BeforeH3,
            _ => 0,
        };
        if (previous is Markdown.HeaderBlock)
            space = Math.Max(space, BetweenHeaderAndText);
        if (IsEntry(block) || IsEntry(previous))
            space = Math.Max(space, IsEntry(block) && IsEntry(previous) ? InList : AroundList);
        return AroundPictures && (block is Markdown.TextImageBlock || previous is Markdown.TextImageBlock) ? Math.Max(space, AroundList) : space;
    }

    private static bool IsEntry(IBlock? block) => block is Markdown.OrderedListBlock or Markdown.UnorderedListBlock;
}
