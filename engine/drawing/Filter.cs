namespace Ostrel;

/// <summary>How a texture is read between its pixels. Trilinear also blends its levels.</summary>
public enum Filter { Nearest, Linear, Trilinear }
