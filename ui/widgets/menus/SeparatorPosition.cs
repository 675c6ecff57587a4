namespace Ostrel;

/// <summary>An edge of a row.</summary>
public enum SeparatorPosition { Top, Bottom }
