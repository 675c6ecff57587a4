namespace Ostrel;

/// <summary>The components of a subtree that comes alive, is switched or ends: by <see cref="OrderAttribute"/>, then parents before children.</summary>
/// <remarks>Their hooks may switch, move and destroy anything, so each one is asked again for its state before it is called.</remarks>
internal sealed class LifeBatch
{
    private static readonly Stack<LifeBatch> _free = new();
    private readonly List<(int Order, int Place, Component Component)> _rows = [];
    private bool _isMixed;

    public static LifeBatch Take() => _free.TryPop(out var batch) ? batch : new LifeBatch();

    public void Return()
    {
        _rows.Clear();
        _isMixed = false;
        _free.Push(this);
    }

    public void Add(List<Component> components)
    {
        foreach (var component in components)
        {
            _isMixed |= component.Kind.Order != 0;
            _rows.Add((component.Kind.Order, _rows.Count, component));
        }
    }

    public void Create()
    {
        Sort();
        foreach (var row in _rows)
            row.Component.Create();
    }

    public void Settle()
    {
        Sort();
        foreach (var row in _rows)
            row.Component.Settle();
    }

    public void End()
    {
        foreach (var row in _rows)
            row.Component.End();
    }

    private void Sort()
    {
        if (_isMixed)
            _rows.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Place.CompareTo(b.Place));
        _isMixed = false;
    }
}
