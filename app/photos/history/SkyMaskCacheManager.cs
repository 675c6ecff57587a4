namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>The history of a mask. It begins with an empty step, before anything was painted.</summary>
public sealed class SkyMaskCacheManager : CacheManager<SkyMaskCache?>
{
    public SkyMaskCacheManager() => Add(null);

    /// <summary>All steps that make the present mask.</summary>
    public override IReadOnlyList<SkyMaskCache?> AllCacheUpToCurrent => [.. All.Skip(1).Take(CurrentIteration)];

    public override void Clear()
    {
        base.Clear();
        Add(null);
    }
}
