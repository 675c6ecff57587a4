using System.Runtime.InteropServices;

namespace Ostrel;

// A list of rows is drawn as picture, text, picture, text: where nothing covers anything else, all pictures may come first, in one go.
internal sealed partial class DrawList
{
    // How many runs back a mesh looks for its like.
    private const int Reach = 6;

    private readonly List<Run> _runs = [];
    private readonly List<Stop> _stops = [];
    private readonly List<DrawKey> _joined = [];

    /// <summary>Draws what looks alike together, as long as no mesh passes another one that it touches. For flat pictures, which have no depths.</summary>
    private void BringTogether()
    {
        _runs.Clear();
        _stops.Clear();
        for (var i = 0; i < _keys.Count; i++)
        {
            ref readonly var item = ref Item(i);
            var box = Box.Everywhere;
            var canJoin = item.Group == null && !item.Shape.NeverCull && _looks[item.Look].CanBeBatched;
            if (canJoin)
                box = Box.Of(item.Shape.Bounds, _eye.View * item.Renderer.PlaceFor(_eye));
            var run = canJoin && item.Shape.VertexCount <= MaxBatchedVertices ? FindRun(item.Look, box) : -1;
            _stops.Add(new(box, -1));
            if (run < 0)
            {
                _runs.Add(new(canJoin ? item.Look : -1, box, i, i));
                continue;
            }

            ref var found = ref CollectionsMarshal.AsSpan(_runs)[run];
            CollectionsMarshal.AsSpan(_stops)[found.Last].Next = i;
            (found.Last, found.Box) = (i, found.Box.With(box));
        }

        if (_runs.Count == _keys.Count)
            return;
        _joined.Clear();
        foreach (var run in _runs)
        {
            for (var i = run.First; i >= 0; i = _stops[i].Next)
                _joined.Add(_keys[i]);
        }

        _keys.Clear();
        _keys.AddRange(_joined);
    }

    /// <summary>The latest run of the same look that can be reached without passing anything that the box touches.</summary>
    private int FindRun(int look, in Box box)
    {
        var runs = CollectionsMarshal.AsSpan(_runs);
        for (var i = runs.Length - 1; i >= Math.Max(0, runs.Length - Reach); i--)
        {
            if (runs[i].Look >= 0 && AreAlike(runs[i].Look, look))
                return i;
            if (Touches(runs[i], box))
                return -1;
        }

        return -1;
    }

    private bool Touches(in Run run, in Box box)
    {
        if (!run.Box.Touches(box))
            return false;
        var stops = CollectionsMarshal.AsSpan(_stops);
        for (var i = run.First; i >= 0; i = stops[i].Next)
        {
            if (stops[i].Box.Touches(box))
                return true;
        }

        return false;
    }

    /// <summary>What the camera sees of a mesh, along its picture.</summary>
    private readonly record struct Box(float Left, float Low, float Right, float High)
    {
        public static readonly Box Everywhere = new(float.NegativeInfinity, float.NegativeInfinity, float.PositiveInfinity, float.PositiveInfinity);

        public static Box Of(in Bounds bounds, in Matrix4 place)
        {
            var (center, half) = (place.Point(bounds.Center), bounds.Size / 2);
            var x = Math.Abs(place[0, 0] * half.X) + Math.Abs(place[0, 1] * half.Y) + Math.Abs(place[0, 2] * half.Z);
            var y = Math.Abs(place[1, 0] * half.X) + Math.Abs(place[1, 1] * half.Y) + Math.Abs(place[1, 2] * half.Z);
            return new(center.X - x, center.Y - y, center.X + x, center.Y + y);
        }

        // Not-a-number touches all.
        public bool Touches(in Box other) => !(Right <= other.Left || Left >= other.Right || High <= other.Low || Low >= other.High);

        public Box With(in Box other) =>
            new(Math.Min(Left, other.Left), Math.Min(Low, other.Low), Math.Max(Right, other.Right), Math.Max(High, other.High));
    }

    /// <summary>Meshes that are drawn one after the other. A negative look joins with none.</summary>
    private record struct Run(int Look, Box Box, int First, int Last);

    /// <summary>One of them, by its place among the keys.</summary>
    private record struct Stop(Box Box, int Next);
}
