/*
 * Shows one star graph while the selected object is a constellation marked as an asterism. In each
 * frame the selection is compared with the constellation of the graph at hand: a different
 * asterism replaces the graph, and any other selection removes it at once, without a fade. The
 * settings then go to the graph that is left.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Draws the lines of the chosen asterism.</summary>
[Order(-200)]
public sealed class AsterismScript : Component
{
    private IObjects? _objects;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private IInfoState? _infoState;
    private NxProStarGraph? _starGraph;

    /// <summary>Set before it is created.</summary>
    public Template? GraphTemplate { get; set; }

    /// <summary>The one that is drawn.</summary>
    public Constellation? Constellation => _starGraph?.Constellation;

    public void Reset()
    {
        if (_starGraph.IsAlive())
            _starGraph!.SceneObject.Destroy();
        _starGraph = null;
    }

    protected override void OnCreate() =>
        (_objects, _settings, _timeData, _infoState) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkySettings>(),
        ServiceInitializer.Instance<ITimeData>(), ServiceInitializer.Instance<IInfoState>());

    protected override void OnUpdate()
    {
        var selected = SkyCoreBase.SelectedObject as Constellation;
        if (selected is not { IsAsterism: true })
            Reset();
        else if (!SkyObject.AreObjectsEqual(selected, Constellation) && _settings != null && SkyCoreBase.Viewer is { } viewer)
        {
            // The old graph goes first. Constellation is read from _starGraph, so when no new one
            // can be made it stays null and the next frame tries again.
            Reset();
            _starGraph = GraphTemplate?.Create(SceneObject).Get<NxProStarGraph>();
            if (_starGraph == null)
                return;
            _starGraph.SceneObject.Name = selected.Name + " graph";
            _starGraph.GetStar = id => _objects?.SkyObject<Star>(SkyObjectType.Star, id);
            _starGraph.Set(selected, _timeData, viewer, _infoState);
            _starGraph.TargetVisibility = true;
        }
        if (_starGraph == null)
            return;
        // A graph is made only once _settings is there, so it isn't null here.
        _starGraph.LineVisibility = _settings!.AsterismLinesVisible.Value;
        _starGraph.UpdateParameters(imageVisible: false, _settings.Brightness.Value, _settings.TemporarilyDisableEffects.Value);
    }
}
