namespace Ostrel.Sky;

/// <summary>Frees what was made for one model only.</summary>
internal sealed class Owner : Component
{
    public IReadOnlyList<IDisposable> Owned { get; set; } = [];

    protected override void Ended()
    {
        foreach (var item in Owned)
            item.Dispose();
    }
}
