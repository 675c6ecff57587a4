namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>What the live sky is and a photo isn't, kept while the sky shows a photo's state.</summary>
public struct TemporaryMetadata
{
    /// <summary>The clock follows the real one.</summary>
    public bool Now;

    /// <summary>The orbits of all satellites and small bodies.</summary>
    public VisibleObjectsMetadata ObjectsMetadata;
}
