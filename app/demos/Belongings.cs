namespace Ostrel;

/// <summary>Disposes what a demo scene has made when the scene ends.</summary>
internal sealed class Belongings : Component
{
    private readonly List<IDisposable> _things = [];

    public T Add<T>(T thing) where T : IDisposable
    {
        _things.Add(thing);
        return thing;
    }

    protected override void OnDestroy()
    {
        foreach (var thing in _things)
        {
            thing.Dispose();
        }
    }
}
