namespace Ostrel;

/// <summary>A row of a menu as its lines need to know it.</summary>
/// <param name="Index">In its section.</param>
/// <param name="IsFirstItem">No visible row comes before it in its section.</param>
/// <param name="IsLastItem">No visible row comes after it.</param>
/// <param name="PreviousItem">Hidden ones count too.</param>
public readonly record struct SeparatorArgs(int Index, bool IsFirstItem, bool IsLastItem, IMenuItem? CurrentItem, IMenuItem? PreviousItem, IMenuItem? NextItem);
