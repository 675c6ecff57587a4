namespace Ostrel;

/// <summary>Which side of a triangle isn't drawn.</summary>
internal enum Cull { Off, Back, Front }
