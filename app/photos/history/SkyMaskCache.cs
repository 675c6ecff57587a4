namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>One step on the way to a mask: what the brush has left, or the mask that the service has made.</summary>
public sealed class SkyMaskCache
{
    /// <summary>The mask of the service.</summary>
    public SkyMaskCache() => AiMaskCache = true;

    /// <param name="layer">Its depth: later strokes lie in front.</param>
    public SkyMaskCache(LayerParameters param, float layer) => (Param, Layer) = (new(param), layer);

    public bool AiMaskCache { get; }
    public LayerParameters Param { get; }
    public float Layer { get; }
}
