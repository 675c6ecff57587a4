using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

public delegate void MetadataChangedHandler(PhotoMetadata meta);

/// <summary>One state of a photo that is being edited. Each is only equal to itself, whatever it holds.</summary>
public sealed class PhotoMetadata
{
    // Shared by states that differ in their masks only.
    private readonly object _sky;

    /// <param name="skyMask">None for the stored one.</param>
    public PhotoMetadata(FullMetadata metadata, byte[]? skyMask = null) : this(metadata, skyMask, new()) { }

    private PhotoMetadata(FullMetadata metadata, byte[]? skyMask, object sky) => (Metadata, SkyMask, _sky) = (metadata, skyMask, sky);

    public FullMetadata Metadata { get; }

    /// <summary>What stands before the sky, pixel by pixel: 0 is sky, 255 hides it.</summary>
    public byte[]? SkyMask { get; }

    public PhotoMetadata With(byte[] skyMask) => new(Metadata, skyMask, _sky);
    public bool HasSkyOf(PhotoMetadata? other) => _sky == other?._sky;
}
