namespace Ostrel;

/// <summary>What stands beyond a texture's edge.</summary>
public enum Wrap { Clamp, Repeat }
