namespace Ostrel;

/// <param name="index">Of the chosen one.</param>
public delegate void NestedListItemSelectedDelegate(int index);
