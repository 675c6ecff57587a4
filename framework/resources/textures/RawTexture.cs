namespace Ostrel;

/// <summary>One level of a texture file as it was read.</summary>
public sealed record RawTexture(int Size, PixelFormat Format, byte[] Pixels);
