/*
 * Keeps one scene object for each body shown and has the orbits and captions follow. Init and
 * OnStart both call Fill, which does nothing until the component runs and has its clock and
 * objects, so whichever comes later puts in the planets. AddObject and RemoveObject handle the
 * chosen body, and AddObject has no effect before Init.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Puts the Sun, the eight planets and the chosen body into the small solar system.</summary>
[Order(-300)]
public sealed class SpaceSolarScript : Component
{
    private readonly Dictionary<SkyObject, SpaceSolarSceneObject> _sceneObjects = [];
    private IObjects? _objects;
    private ITimeData? _timeData;
    private ISkyObjectsInfoProvider? _infoProvider;
    private IInfoState? _infoState;

    // Set in the template.
    public SpaceViewer Viewer { get; set; } = null!;
    public Template Template { get; set; } = null!;
    public SpaceTrajectories Trajectories { get; set; } = null!;
    public SpaceCaptions Captions { get; set; } = null!;

    public void Init(ITimeData timeData)
    {
        (_objects, _infoProvider, _infoState) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkyObjectsInfoProvider>(), ServiceInitializer.Instance<IInfoState>());
        // The orbits need the clock before Fill, since ShowTrajectory returns without a trace
        // while its TimeData is null.
        _timeData = Trajectories.TimeData = Captions.TimeData = timeData;
        Fill();
    }

    /// <summary>Shows the chosen body. One that is there already keeps its looks.</summary>
    public void AddObject(SolarObject solarObject)
    {
        if (!AddRenderer(solarObject))
            return;
        Trajectories.ShowTrajectory(solarObject, true);
        Captions.ShowCaption(solarObject, true);
    }

    public void RemoveObject(SolarObject solarObject)
    {
        // A planet given here goes too, with its orbit and caption; the updates do not bring it
        // back.
        if (!_sceneObjects.Remove(solarObject, out var renderer))
            return;
        renderer.SceneObject.Destroy();
        Trajectories.HideTrajectory(solarObject);
        Captions.HideCaption(solarObject);
    }

    protected override void OnStart() => Fill();

    protected override void OnUpdate()
    {
        foreach (var (_, renderer) in _sceneObjects)
            if (!renderer.SceneObject.Active)
                renderer.SceneObject.Active = true;
    }

    private void Fill()
    {
        if (!IsRunning || _timeData == null || _objects == null)
            return;
        // Pluto is left out under both its ids, but can still come in through AddObject.
        var planets = _objects.SolarObjects()
            .Where(static it => it.Type == SkyObjectType.Planet && !it.IsMoon && it.Id is not (BodyId.PlutoCentre or BodyId.Pluto)).ToArray();
        foreach (var planet in planets)
            AddRenderer(planet);
        Trajectories.ShowTrajectories(planets);
        Captions.ShowCaptions(planets);
    }

    private bool AddRenderer(SolarObject solarObject)
    {
        // Init sets the info state together with the clock, so this check also covers the use of
        // _timeData below.
        if (_sceneObjects.ContainsKey(solarObject) || _infoState == null)
            return false;
        // It is made inactive and switched on only after Create has given it its body, clock and
        // viewer. It enters the dictionary last, so a Create that throws leaves no entry behind.
        var renderer = Template.Create(SceneObject, root => root.Active = false).Get<SpaceSolarSceneObject>()!;
        renderer.Create(solarObject, _timeData!, Viewer, _infoState,
            _infoProvider.GetMainTag(solarObject) ?? solarObject.Name ?? "", _infoProvider.GetTags(solarObject));
        renderer.SceneObject.Active = true;
        _sceneObjects.Add(solarObject, renderer);
        return true;
    }
}
