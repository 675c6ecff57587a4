namespace Ostrel;

/// <summary>How a texture keeps its pixels. Half and Float have four channels; those of White8 are white, and only their alpha is kept.</summary>
public enum PixelFormat { Rgba8, Rgb8, R8, White8, Half, Float, RFloat, Bc1, Bc3, Bc4, Bc5, Bc7 }
