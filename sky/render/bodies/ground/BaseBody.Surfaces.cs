/*
 * Builds, shows, hides and removes the named layers of a body, which all live in the shared
 * _surfaces dictionary. Setting SurfaceMode turns a mode into a list of layer names and queues a
 * hide or show for each. The queue is launched later, from the body's OnUpdate, once IsReady
 * holds. Init has to run first, since it creates the queue and the values that new layers are
 * given.
 */
using System.Numerics;

namespace Ostrel.Sky;

// The layers by name, and the modes that show some of them.
public abstract partial class BaseBody
{
    private const string Interior = "Interior";

    private SurfaceActionQueue _actionQueue = null!;
    private bool _baseModeOn;
    /// <summary>
    /// Checked in each OnUpdate and cleared there when the queue is launched, so one set flag gives
    /// one launch.
    /// </summary>
    private bool _queueWaitsToLaunch;

    /// <summary>Shows the layers of a mode, one after the other. The empty name also destroys what it hides.</summary>
    public string SurfaceMode
    {
        set
        {
            Log.Info($"Turn Mode {value} for {SolarObject.Name}");
            _actionQueue.UpdatePriority();
            _baseModeOn = value.Length == 0;
            var modes = SurfaceLoader.Instance.SurfaceModes;
            var wanted = new List<string>();
            // A mode without an entry falls back to the base list, but _baseModeOn goes by the
            // empty name alone, so layers hidden that way are kept.
            foreach (var name in modes.GetValueOrDefault(value) ?? modes[SurfaceLoader.BaseMode])
            {
                if (name == SurfaceLoader.MainSurfaces)
                    wanted.AddRange(MainSurfaceNames);
                else
                    wanted.Add(name);
            }
            foreach (var name in _surfaces.Keys.ToArray())
                if (!wanted.Contains(name))
                    DisableSurface(name, false);
            foreach (var name in wanted)
                EnableSurface(name, false);
            _actionQueue.Optimize(0);
            _queueWaitsToLaunch = true;
            Log.Info($"Surface mode changed: {_actionQueue.Description}");
        }
    }

    public void AddSurface(string surfaceName, bool active)
    {
        if (SurfaceLoader.Instance.GetSurfaceTemplate(surfaceName) is not { } template)
            return;
        // The layer wakes only after it knows its body: some subscribe to it at once.
        var made = template.Create(SceneObject, root => root.Active = false);
        if (made.Get<BaseSurface>() is not { } surface)
        {
            Log.Error($"The template of {surfaceName} is no surface");
            made.Destroy();
            return;
        }
        (made.LocalPosition, made.LocalRotation, made.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        surface.Init(this, TimeData, Viewer, InfoState, MainTag);
        // Colour and opacity are handed over here because the body's Opacity setter passes on
        // changes only: with the body at 0, a new layer would otherwise stay at its default of 1.
        _surfaces[surfaceName] = surface;
        (surface.MainColor, surface.Opacity) = (_mainColor, _opacity);
        made.Active = active;
    }

    /// <summary>
    /// An entry whose layer is no longer alive counts as missing, so EnableSurface builds it anew.
    /// </summary>
    public bool HasSurface(string surfaceName) => _surfaces.TryGetValue(surfaceName, out var surface) && surface.IsAlive();
    public BaseSurface? GetSurface(string surfaceName) => _surfaces.GetValueOrDefault(surfaceName);
    public bool SurfaceEnabled(string surfaceName) => GetSurface(surfaceName)?.SceneObject.Active ?? false;
    public bool IsMainSurface(string surfaceName) => MainSurfaceNames.Contains(surfaceName) || surfaceName == Interior;

    public void RemoveSurface(string surfaceName)
    {
        Log.Info($"Remove surface {surfaceName}");
        if (_surfaces.Remove(surfaceName, out var surface))
            surface.SceneObject.Destroy();
    }

    public void EnableSurface(string surfaceName, bool immediate)
    {
        // Built inactive, so that Launch does the showing, with OnEnableSurface before Show.
        if (!HasSurface(surfaceName))
            AddSurface(surfaceName, false);
        if (!immediate)
            _actionQueue.Enqueue(new SurfaceAction(surfaceName, true));
        else
            GetSurface(surfaceName)?.Launch(true);
    }

    public void DisableSurface(string surfaceName, bool immediate)
    {
        if (!HasSurface(surfaceName))
            return;
        if (!immediate)
            _actionQueue.Enqueue(new SurfaceAction(surfaceName, false));
        else
            GetSurface(surfaceName)?.Launch(false);
    }

    public void SurfaceActionFinished(SurfaceAction surfaceAction)
    {
        OnSurfaceChanged?.Invoke(this, surfaceAction.SurfaceName);
        // The mode is read when the action ends, not when it was queued. Outside the base mode a
        // hidden layer stays in _surfaces, ready to be shown again without rebuilding.
        if (_baseModeOn && !surfaceAction.Open)
            RemoveSurface(surfaceAction.SurfaceName);
    }

    /// <summary>The queue goes on as soon as all layers are ready.</summary>
    internal void LaunchQueueWhenReady() => _queueWaitsToLaunch = true;
}
