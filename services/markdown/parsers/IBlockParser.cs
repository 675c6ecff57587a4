namespace Ostrel.Markdown;

/// <summary>Cuts a block into others, or changes its text.</summary>
internal interface IBlockParser
{
    IEnumerable<IBlock> Parse(IBlock block);
}
