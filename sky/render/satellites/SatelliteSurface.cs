namespace Ostrel.Sky;

/// <summary>One of the two ways in which a satellite is drawn: as a point, or as a model.</summary>
public abstract class SatelliteSurface : Component
{
    private static readonly PropertyId _colorId = "_Color";

    public virtual bool IsReady { get; protected set; }

    /// <summary>Whether the satellite is in view.</summary>
    public bool IsVisible { get; set; }
    protected Satellite? Satellite { get; private set; }
    protected ITimeData? TimeData { get; private set; }
    protected IViewer? Viewer { get; private set; }
    protected MeshRenderer? Renderer => field ??= SceneObject.Get<MeshRenderer>();

    public virtual void Init(Satellite satellite, ITimeData timeData, IViewer viewer) => (Satellite, TimeData, Viewer) = (satellite, timeData, viewer);
    public virtual void UpdateColor(Color color) => Renderer?.Material?.Set(_colorId, color);
    public abstract void UpdateTransformation();
}
