namespace Ostrel.Interface.Blocks;

/// <summary>Shows a paragraph.</summary>
public sealed class TextBlock : TextInfoBlock;
