using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Tells transparent things in which order they lie behind each other, each time its camera is about to draw.</summary>
public sealed class TransparentSorter : Component
{
    private readonly List<Entry> _list = [];

    /// <summary>Something that wants to know its place.</summary>
    public interface ISortHelperObject
    {
        void OnTransparentSort(TransparentOrderInfo info);
        bool IsActiveAndEnabled { get; }
        SceneObject Transform { get; }
    }

    /// <param name="go">Added twice it is told two places.</param>
    /// <param name="methodName">A label by which it can be taken out again.</param>
    /// <param name="shift">How much nearer it counts, on squares of distances.</param>
    public void AddObject(ISortHelperObject go, string methodName, float shift = 0) => _list.Add(new(go, methodName, shift * shift));

    public void RemoveObject(ISortHelperObject go) => _list.RemoveAll(entry => entry.Go == go);
    public void RemoveObject(ISortHelperObject go, string methodName) => _list.RemoveAll(entry => entry.Go == go && entry.MethodName == methodName);

    protected override void OnBeforeCull(Camera own)
    {
        _list.RemoveAll(static entry => !entry.Go.Transform.IsAlive());
        var eye = own.SceneObject.Position;
        foreach (var entry in _list)
            entry.SqrMagnitude = Vector3.DistanceSquared(eye, entry.Go.Transform.Position) - entry.Shift;
        _list.Sort(static (a, b) => b.SqrMagnitude.CompareTo(a.SqrMagnitude));
        for (var i = 0; i < _list.Count; i++)
            _list[i].Go.OnTransparentSort(new(i));
    }

    private sealed class Entry(ISortHelperObject go, string methodName, float shift)
    {
        public ISortHelperObject Go => go;
        public string MethodName => methodName;
        public float Shift => shift;
        public float SqrMagnitude { get; set; }
    }
}
