namespace Ostrel;

/// <summary>Holds what a template's builder makes without a parent, so that no hook runs before the builder is done.</summary>
internal sealed class Nursery
{
    private static Nursery? _open;
    private Nursery? _outer;

    private Nursery() { }

    public List<SceneObject> Objects { get; } = [];

    public static Nursery Open() => _open = new Nursery { _outer = _open };

    public void Close() => _open = _outer;

    /// <summary>Whether a builder is at work, which then owns the object.</summary>
    public static bool Take(SceneObject made)
    {
        _open?.Objects.Add(made);
        return _open != null;
    }
}
