/*
 * Shows the Santa template and keeps the viewer pointed at it. OnEnable registers this object as
 * ISantaObjects, hooks GetChosen into the sky's selection and creates the figure; OnDisable
 * unhooks it and destroys the figure, so each activation starts with a new figure but the same
 * Santa. Each OnUpdate moves Santa first, then aims and frames the view by him.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The figure of the season, which the view follows. Chosen it hurries, and its own sound takes the place of the music.</summary>
internal sealed class SeasonSample : DepthSample, ISantaObjects
{
    /// <summary>Of the field in which it would be framed when one selects it.</summary>
    private const double Nearer = 1.2;

    private ISkyCore _core = null!;
    private IInfoState _info = null!;
    private SceneObject? _figure;
    private bool _isChosen;

    public Santa Santa { get; } = new();
    public override IReadOnlyList<string> Names { get; } = ["Flying", "Chosen"];

    Santa? ISantaObjects.Santa => Santa;

    public override string Show(int index)
    {
        _isChosen = index == 1;
        return "";
    }

    protected override void OnEnable()
    {
        (_core, _info) = (ServiceInitializer.Require<ISkyCore>(), ServiceInitializer.Require<IInfoState>());
        ServiceInitializer.RegisterInstance<ISantaObjects>(this);
        SkyCoreBase.GetSelectedObject += GetChosen;
        _figure = Resources.Load<Template>("Templates/Season/Santa")!.Create(SceneObject, root =>
        {
            root.SetLayer(SkyLayers.Solar);
            (root.Get<SantaSceneObject>()!.Viewer, root.Get<SantaSceneObject>()!.InfoState) = (SkyCoreBase.Viewer, _info);
        });
    }

    protected override void OnDisable()
    {
        SkyCoreBase.GetSelectedObject -= GetChosen;
        _figure?.Destroy();
    }

    protected override void OnUpdate()
    {
        var viewer = (SkyViewer)SkyCoreBase.Viewer!;
        var jd = _core.TimeProvider.Jd;
        // Comes before the aim and the field, so that these follow the position for the same jd
        // and not that of the last update.
        Santa.Update(_core.Navigator.Position(jd), _core.Navigator.LookRotation(jd), viewer, _info);
        viewer.LookAt(Santa.GetDirection(viewer, jd, _core.Navigator));
        // A fifth wider than the target field: 10 would become 12, which leaves room around the
        // figure.
        viewer.UniversalFieldOfView = (float)(Santa.TargetFov(viewer.Position, jd, _core.Navigator) * Nearer);
    }

    private SkyObject? GetChosen() => _isChosen ? Santa : null;
}
