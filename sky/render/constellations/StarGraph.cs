using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The stars and lines of one figure, which light up from the middle outwards.</summary>
/// <remarks>Its creator gives it a star look-up and a figure, then tells it in every frame what to show.</remarks>
[Order(-200)]
public partial class StarGraph : Component
{
    public delegate Star? GetStarHandler(int id);

    private readonly HashSet<int> _starIds = [];

    public GetStarHandler? GetStar { get; set; }
    public Constellation? Constellation { get; private set; }
    public ITimeData? TimeData { get; private set; }
    public IViewer? Viewer { get; private set; }
    public IInfoState? InfoState { get; private set; }

    /// <summary>Seconds for the whole reveal, and for one of its steps, at most.</summary>
    public float AnimationTime { get; set; } = 1.5f;
    public float StepTime { get; set; } = 0.15f;

    /// <summary>There once the figure is built.</summary>
    public StarGraphLayout? Layout { get; private set; }
    protected Graph<Star>? Graph { get; private set; }
    protected MeshRenderer? VerticesRenderer { get; private set; }
    protected MeshRenderer? LinesRenderer { get; private set; }
    protected MeshRenderer? FakeStarsRenderer { get; private set; }

    public virtual void Set(Constellation constellation, ITimeData? timeData, IViewer viewer, IInfoState? infoState)
    {
        Remember(constellation, timeData, viewer, infoState);
        if (CreateGraph(constellation.StarPairs) is { } stars)
            Finish(stars, MakeLayout(stars, Directions(stars), Center()));
    }

    /// <summary>Null without stars.</summary>
    public IReadOnlyList<Star>? GetStars() => Graph?.Vertices;

    /// <summary>In the figure's frame, which stands at the observer.</summary>
    public Vector3D GetStarPos(Star star) => Layout?.Positions.GetValueOrDefault(star) ?? Vector3.Zero;
    public bool Contains(Star star) => _starIds.Contains(star.Id);

    /// <summary>Each star once, in the order of the pairs. A pair with a star that the catalogue doesn't have is left out.</summary>
    protected virtual Graph<Star>? CreateGraph(List<(int From, int To)>? starPairs)
    {
        var (stars, arcs) = (new Dictionary<int, Star?>(), new List<(Star, Star)>());
        var vertices = new List<Star>();
        foreach (var (from, to) in starPairs ?? [])
        {
            if (Find(from) is not { } first || Find(to) is not { } second)
            {
                Log.Warning(
                    $"{Constellation?.Name}: no line from star {from} to {to}, "
                        + $"the catalogue has only {(stars.GetValueOrDefault(from) ?? stars.GetValueOrDefault(to))?.Id.ToString() ?? "neither"}");
                continue;
            }
            foreach (var star in (ReadOnlySpan<Star>)[first, second])
                if (!vertices.Contains(star))
                    vertices.Add(star);
            arcs.Add((first, second));
        }
        return vertices.Count > 0 ? new(vertices, arcs) : null;

        Star? Find(int id) => stars.TryGetValue(id, out var known) ? known : stars[id] = GetStar?.Invoke(id);
    }

    protected void Remember(Constellation constellation, ITimeData? timeData, IViewer viewer, IInfoState? infoState) =>
        (Constellation, TimeData, Viewer, InfoState) = (constellation, timeData, viewer, infoState);

    protected List<Vector3> Directions(Graph<Star> stars) => stars.Vertices.ConvertAll(Direction);
    protected Vector3 Center() => Direction(Constellation!);

    /// <summary>Needs nothing that changes, so it may run on any thread.</summary>
    protected StarGraphLayout MakeLayout(Graph<Star> stars, List<Vector3> directions, Vector3 center) =>
        new(stars, directions, center, Constellation!.Scale, AnimationTime, StepTime);

    /// <summary>From now on others see the stars.</summary>
    protected void Finish(Graph<Star> stars, StarGraphLayout layout)
    {
        (Graph, Layout) = (stars, layout);
        _starIds.UnionWith(stars.Vertices.Select(star => star.Id));
        (_visibilityStart, _selectionStart, _soundStep) = (null, null, 0);
        SetMeshes();
    }

    protected virtual void FindChilds()
    {
        VerticesRenderer = SceneObject.Find("Vertices")?.Get<MeshRenderer>();
        LinesRenderer = SceneObject.Find("Lines")?.Get<MeshRenderer>();
        FakeStarsRenderer = SceneObject.Find("FakeStars")?.Get<MeshRenderer>();
    }

    private Vector3 Direction(SkyObject obj) => (Vector3)obj.GetDirection(Viewer!, TimeData?.Jd ?? 0, SkyCoreBase.Navigator!).Normalized;
}
