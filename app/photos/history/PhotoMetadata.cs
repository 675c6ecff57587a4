using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

public delegate void MetadataChangedHandler(PhotoMetadata meta);

/// <summary>One state of a photo that is being edited. Each is only equal to itself, whatever it holds.</summary>
public sealed class PhotoMetadata(FullMetadata metadata)
{
    public FullMetadata Metadata { get; } = metadata;
}
