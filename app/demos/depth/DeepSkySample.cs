using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>A deep-sky object in the middle of an empty sky, with celestial north on top as in photographs.</summary>
internal abstract class DeepSkySample : DepthSample
{
    // Share of the shorter side of the window that the object takes at first.
    private const double Share = 0.66, Nearest = 12, Farthest = 0.4;

    // Models are made for points of this size when they have these pixels.
    private const float PointSize = 18, PointPixels = 576;

    private static readonly Vector3D _north = SkyUtils.RaDecToWorld(0, 90).Normalized;

    private List<(string Name, DeepSpaceObject Object)>? _objects;
    private QuaternionD _turn = QuaternionD.Identity, _first;
    private double _zoom = 1;

    public DeepSpaceSceneObject? Drawing { get; private set; }
    public override IReadOnlyList<string> Names => [.. Objects.Select(it => it.Name)];

    protected abstract string Template { get; }

    /// <summary>Of the points of a model, against the size at which it is seen first: clouds have to stay as close as they were.</summary>
    protected virtual float LargestPoints => 2;
    protected IInfoState Info => ServiceInitializer.Require<IInfoState>();
    private List<(string Name, DeepSpaceObject Object)> Objects => _objects ??= [.. Choose(ServiceInitializer.Require<IObjects>()
        .SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).OrderBy(it => it.Magnitude).ToList())];

    public override string Show(int index)
    {
        Drawing?.SceneObject.Destroy();
        var dso = Objects[index].Object;
        var names = ServiceInitializer.Require<ISkyObjectsInfoProvider>();
        var info = Info;
        Drawing = Resources.Load<Template>(Template)!.Create(SceneObject, root =>
        {
            root.SetLayer(SkyLayers.Solar);
            var drawing = root.Get<DeepSpaceSceneObject>()!;
            (drawing.Dso, drawing.TimeData, drawing.Viewer, drawing.InfoState) = (dso, ServiceInitializer.Require<ITimeData>(), SkyCoreBase.Viewer!, info);
            drawing.MainTag = names.GetMainTag(dso) ?? "";
        }).Get<DeepSpaceSceneObject>();
        var lie = ServiceInitializer.Require<IDSOInfoProvider>().TransformInfo(dso.Id)!;
        (_first, _turn, _zoom) = (QuaternionD.AngleAxis(double.DegreesToRadians(lie.Angle), lie.Axis).Inverse(), QuaternionD.Identity, 1);
        return names.GetTitle(dso) ?? "";
    }

    public override void Turn(Vector2 angles)
    {
        _turn = QuaternionD.AngleAxis(-angles.X, Vector3D.Up) * QuaternionD.AngleAxis(angles.Y, Vector3D.Right) * _turn;
        if (Drawing != null)
            Turn(Drawing, _turn);
    }

    public override void Zoom(float factor) => _zoom = Math.Clamp(_zoom * factor, Farthest, Nearest);

    /// <summary>With what is written on its button.</summary>
    /// <param name="all">The brightest first.</param>
    protected abstract IEnumerable<(string Name, DeepSpaceObject Object)> Choose(List<DeepSpaceObject> all);

    /// <param name="drawing">Turned as the catalogue says.</param>
    /// <param name="turn">In the axes of the window.</param>
    protected virtual void Turn(DeepSpaceSceneObject drawing, QuaternionD turn)
    {
        var view = SkyCoreBase.Viewer!.Rotation;
        drawing.Rotate(view * turn * view.Inverse() * _first);
    }

    protected override void OnUpdate()
    {
        if (Drawing == null)
            return;
        var viewer = (SkyViewer)SkyCoreBase.Viewer!;
        viewer.Rotation = QuaternionD.LookRotation(Drawing.Dso.Direction, _north);
        var pixels = Share * _zoom * Math.Min(SkyScreen.Width, SkyScreen.Height);
        var part = pixels / Math.Max(SkyScreen.Width, SkyScreen.Height);
        if (Drawing is DeepSpaceModelSceneObject model)
            model.PointSize = PointSize * (float)Math.Min(pixels / PointPixels, LargestPoints) / Utils.PixelScale(0);
        viewer.UniversalFieldOfView =
            (float)double.RadiansToDegrees(2 * Math.Atan(Math.Tan(double.DegreesToRadians(Drawing.Dso.AngularDiameter)) / (2 * part)));
    }

    protected override void OnDisable()
    {
        Drawing?.SceneObject.Destroy();
        Drawing = null;
    }
}
