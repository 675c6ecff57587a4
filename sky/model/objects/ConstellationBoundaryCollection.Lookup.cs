using System.Globalization;
using System.Numerics;

namespace Ostrel.Sky;

// A point lies between the next border to the north and the next one to the south; the constellation that both of them name is its own.
public sealed partial class ConstellationBoundaryCollection
{
    private const int Buckets = 1000;
    private const float Epsilon = 1e-6f;
    private const string BadPath = "ConstellationBoundaryCollection.PrepareConstellationFromPoint: ";

    private ConstellationFromPointData? _constellationFromPointData;

    /// <summary>The id of the constellation in which a point lies.</summary>
    public int? CalcConstellationFromPoint(Vector2 point)
    {
        if (_constellationFromPointData is not { } data)
            return null;
        var (up, down) = data.Calc2Nearest(point);
        var opposite = (point.X + 12) % 24;
        up ??= data.Calc2Nearest(new Vector2(opposite, 90)).Down;
        down ??= data.Calc2Nearest(new Vector2(opposite, -90)).Up;
        if (up is { } u && down is { } d && data.Common(u, d, point) is { } id)
            return id;
        Log.Warning(string.Create(CultureInfo.InvariantCulture,
            $"ConstellationBoundaryCollection.CalcConstellationFromPoint: Not founds: nearest.decUp: "
                + $"{up?.Edge.ToString() ?? "NULL"} nearest.decDown: {down?.Edge.ToString() ?? "NULL"} p: {point:F7}"));
        return null;
    }

    private static ConstellationFromPointData PrepareConstellationFromPoint(List<Path> paths)
    {
        var ids = new Dictionary<string, int>();
        foreach (var constellation in ServiceInitializer.Instance<IObjects>()?.SkyObjects<Constellation>(SkyObjectType.Constellation) ?? [])
            if (constellation.Name != null)
                ids[constellation.Name.ToUpperInvariant()] = constellation.Id;
        var data = new ConstellationFromPointData();
        foreach (var path in paths)
        {
            var names = path.Parents.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (path.Points.Count < 2)
                Log.Warning($"{BadPath}Bad path: {path.Parents} | {path.Points.Count}");
            else if (names.Length != 2)
                Log.Warning($"{BadPath}Bad constellation names: {path.Parents}");
            else if (!ids.TryGetValue(names[0], out var id1) || !ids.TryGetValue(names[1], out var id2))
                Log.Warning($"{BadPath}Constellations not found: {path.Parents} | {names[0]} | {names[1]}");
            else
                for (var i = 1; i < path.Points.Count; i++)
                    data.Add(new BoundaryEdge(path.Points[i - 1], path.Points[i], id1, id2));
        }
        return data;
    }

    /// <summary>A piece of a border with the constellations on its sides.</summary>
    public readonly record struct BoundaryEdge(Vector2 V1, Vector2 V2, int Id1, int Id2)
    {
        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"( {V1} | {V2} | {Id1} | {Id2} )");
        internal bool Names(int id) => id == Id1 || id == Id2;
    }

    /// <param name="Edge">The border.</param>
    /// <param name="Distance">Degrees along the meridian.</param>
    /// <param name="Point">From where.</param>
    /// <param name="Direction">1 to the north, -1 to the south.</param>
    public readonly record struct NearestEdgeResult(BoundaryEdge Edge, float Distance, Vector2 Point, int Direction);

    /// <summary>All pieces, and by right ascension those that may lie above or below a point.</summary>
    public sealed class ConstellationFromPointData
    {
        public List<BoundaryEdge> Edges { get; } = [];
        public List<List<int>> EdgeClusters { get; } = [.. Enumerable.Range(0, Buckets).Select(_ => new List<int>())];

        internal void Add(BoundaryEdge edge)
        {
            var step = ((edge.V2.X - edge.V1.X + 36) % 24) - 12;
            var last = (int)(Math.Abs(step) / 24 * Buckets) + 1;
            var bucket = (int)(edge.V1.X % 24 / 24 * Buckets) + Buckets;
            for (var i = 0; i <= last; i++, bucket += step >= 0 ? 1 : -1)
                EdgeClusters[bucket % Buckets].Add(Edges.Count);
            Edges.Add(edge);
        }

        internal (NearestEdgeResult? Up, NearestEdgeResult? Down) Calc2Nearest(Vector2 point)
        {
            NearestEdgeResult? up = null, down = null;
            foreach (var index in Cluster(point))
            {
                var edge = Edges[index];
                var (from, to) = (East(edge.V1, point), East(edge.V2, point));
                if (Math.Min(from, to) > 0 || Math.Max(from, to) < 0 || Math.Abs(to - from) > 12)
                    continue;
                if (Math.Abs(to - from) > Epsilon)
                {
                    var height = Height(edge, from, to, point);
                    if (height > 0)
                        Take(ref up, edge, height, 1);
                    else
                        Take(ref down, edge, -height, -1);
                    continue;
                }
                var (low, high) = (Math.Min(edge.V1.Y, edge.V2.Y), Math.Max(edge.V1.Y, edge.V2.Y));
                if (point.Y < low)
                    Take(ref up, edge, low - point.Y, 1);
                else if (point.Y > high)
                    Take(ref down, edge, point.Y - high, -1);
                else
                    return (new(edge, 0, point, 1), new(edge, 0, point, -1));
            }
            return (up, down);

            void Take(ref NearestEdgeResult? nearest, BoundaryEdge edge, float distance, int direction)
            {
                if (nearest == null || distance < nearest.Value.Distance)
                    nearest = new(edge, distance, point, direction);
            }
        }

        internal int? Common(NearestEdgeResult up, NearestEdgeResult down, Vector2 point)
        {
            var (first, second) = (down.Edge.Names(up.Edge.Id1), down.Edge.Names(up.Edge.Id2));
            if (first && second && up.Distance > 0 && down.Distance > 0)
                return IsWithin(point, up.Edge.Id1, point.Y > 0 ? -1 : 1) ? up.Edge.Id1 : up.Edge.Id2;
            if (first)
                return up.Edge.Id1;
            if (second)
                return up.Edge.Id2;
            if (up.Distance <= 0)
                return up.Edge.Id1;
            if (down.Distance <= 0)
                return down.Edge.Id1;
            foreach (var id in (ReadOnlySpan<int>)[up.Edge.Id1, up.Edge.Id2])
                if (IsWithin(down.Point, id, down.Direction))
                    return id;
            foreach (var id in (ReadOnlySpan<int>)[down.Edge.Id1, down.Edge.Id2])
                if (IsWithin(up.Point, id, up.Direction))
                    return id;
            return null;
        }

        // Hours from the point, -12 to 12. Two edges that meet get the same value for their common end, or a ray between them would miss both.
        private static double East(Vector2 end, Vector2 point) => (((double)end.X - point.X + 36) % 24) - 12;

        /// <summary>Of the edge over the point.</summary>
        private static float Height(in BoundaryEdge edge, double from, double to, Vector2 point) =>
            (float)(edge.V1.Y - ((edge.V2.Y - edge.V1.Y) * from / (to - from)) - point.Y);

        private List<int> Cluster(Vector2 point) => EdgeClusters[Math.Min((int)(point.X % 24 / 24 * Buckets), Buckets - 1)];

        /// <summary>Whoever leaves a constellation crosses its border an odd number of times.</summary>
        private bool IsWithin(Vector2 point, int id, int direction)
        {
            var crossings = 0;
            foreach (var index in Cluster(point))
            {
                var edge = Edges[index];
                var (from, to) = (East(edge.V1, point), East(edge.V2, point));
                if (!edge.Names(id) || from > 0 == to > 0 || Math.Abs(to - from) > 12)
                    continue;
                if (Height(edge, from, to, point) > 0 == direction > 0)
                    crossings++;
            }
            return crossings % 2 == 1;
        }
    }
}
