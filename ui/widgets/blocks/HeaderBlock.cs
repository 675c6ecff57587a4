namespace Ostrel.Interface.Blocks;

/// <summary>Shows a heading.</summary>
public sealed class HeaderBlock : TextInfoBlock;
