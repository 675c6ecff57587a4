namespace Ostrel;

/// <summary>What was loaded, shared by all its <see cref="LodResource{T}"/>s.</summary>
/// <param name="free">Gives it back to its source.</param>
internal sealed class LodAsset<T>(T value, string? name, int? lod, Action free) where T : class
{
    public T Value => value;
    public string? Name => name;
    public int? Lod => lod;
    public int Holders { get; set; }

    public void LetGo()
    {
        if (--Holders > 0)
            return;
        LodResourceCache.Forget(this);
        free();
    }
}
