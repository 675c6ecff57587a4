/*
 * Holds one path for each pair of viewer and object and passes calls on to it. ShowTrajectory
 * makes the entry or shows the existing path again; hiding only starts the end of a path, and
 * Update drops the entry once the path is destroyed. Viewers and objects are told apart by
 * reference, so an equal but different instance has a path of its own. Find gives null for a pair
 * without a path, and the call is then skipped.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Ostrel.Sky;

/// <inheritdoc cref="ITrajectoryManager"/>
/// <remarks>In each frame only the path that needs it most is sampled anew for its size.</remarks>
public sealed class TrajectoryManager : ITrajectoryManager
{
    private readonly List<ITrajectoryObject> _toRemove = [];
    private readonly Dictionary<IViewer, Dictionary<ITrajectoryObject, Trajectory>> _trajectories = new(ReferenceEqualityComparer.Instance);

    public void Update(bool fast, double jd)
    {
        // With fast, no path gets priority, so none is sampled anew for its scale alone; the other
        // causes in RefreshList still count.
        var chosen = fast ? null : MostOutdated();
        foreach (var (_, paths) in _trajectories)
        {
            foreach (var (source, path) in paths)
            {
                path.Update(path == chosen, jd);
                if (path.IsDestroyed)
                    _toRemove.Add(source);
            }
            foreach (var source in _toRemove)
                paths.Remove(source);
            // The list serves all viewers in turn: left full, it would remove the same object from
            // the next viewer, where its path may still live.
            _toRemove.Clear();
        }
    }

    public void ShowTrajectory(ITrajectoryObject? obj, IViewer viewer, Template template, SceneObject parent,
        double jd, string name, TrajectorySettings settings, Color lineColor, Color dotColor, bool animated)
    {
        if (BadObject(obj, jd))
            return;
        if (!_trajectories.TryGetValue(viewer, out var paths))
            _trajectories[viewer] = paths = new(ReferenceEqualityComparer.Instance);
        if (!paths.TryGetValue(obj, out var path))
        {
            // A path looks for its line by name under the parent, so a second viewer's path gets a
            // number: "Trajectory A", then "Trajectory A 1".
            var others = _trajectories.Values.Count(it => it.ContainsKey(obj));
            paths[obj] = path = new($"Trajectory {name}" + (others > 0 ? $" {others}" : ""), settings, template, parent);
        }
        // An existing path keeps the name, settings and template it was made with. Showing it
        // during a fade-out takes back the callback that would destroy it.
        path.ShowTrajectory(obj, viewer, jd, animated);
        // Colours come second, for they need the line that the call before may just have made.
        path.SetColors(lineColor, dotColor);
    }

    /// <summary>
    /// The entry stays until an Update finds the path destroyed, so GetTrajectory still returns a
    /// path that is fading out.
    /// </summary>
    public void HideTrajectory(ITrajectoryObject? obj, IViewer? viewer, bool animated) => Find(obj, viewer)?.HideAndDestroy(animated);

    public void HideTrajectories(bool animated)
    {
        foreach (var (_, paths) in _trajectories)
            foreach (var (_, path) in paths)
                path.HideAndDestroy(animated);
    }

    public ITrajectory? GetTrajectory(ITrajectoryObject? obj, IViewer? viewer) => Find(obj, viewer);
    public IReadOnlyList<ITrajectoryObject> GetTrajectoryObjects(IViewer viewer) => _trajectories.TryGetValue(viewer, out var paths) ? [.. paths.Keys] : [];

    public bool HitTest(Vector2 pos, float pixelRadius, out double jd, [NotNullWhen(true)] out ITrajectory? trajectory)
    {
        (jd, trajectory) = (0, null);
        // The radius is the first bound: with 20, a path at 25 is passed over, and of two at 12
        // and 7 the second wins.
        double least = pixelRadius;
        foreach (var (_, paths) in _trajectories)
            foreach (var (_, path) in paths)
                if (path.HitTest(pos, out var date, out var distance) && distance < least)
                    (jd, trajectory, least) = (date, path, distance);
        return trajectory != null;
    }

    public void RefreshColors(Color lineColor, Color dotColor, Color lineSelectedColor,
        Color dotSelectedColor, ITrajectoryObject? selectedObject, IViewer? selectedViewer)
    {
        foreach (var (viewer, paths) in _trajectories)
            foreach (var (source, path) in paths)
                if (source == selectedObject && viewer == selectedViewer)
                    path.SetColors(lineSelectedColor, dotSelectedColor);
                else
                    path.SetColors(lineColor, dotColor);
    }

    public void SetColors(ITrajectoryObject? obj, IViewer? viewer, Color lineColor, Color dotColor) => Find(obj, viewer)?.SetColors(lineColor, dotColor);

    /// <summary>Draws the path round another body.</summary>
    public void SetParent(ITrajectoryObject source, SolarObject? body, double jd, bool animated)
    {
        foreach (var (viewer, paths) in _trajectories)
        {
            if (!paths.TryGetValue(source, out var path))
                continue;
            // The source changes only after the fade-out, or the line would jump to the other body
            // while still seen. Without animation, RefreshList notices another parent and samples
            // anew.
            if (animated)
                path.Hide(true, () =>
                {
                    source.TrajectoryParent(body);
                    path.ShowTrajectory(source, viewer, jd, true);
                });
            else
                source.TrajectoryParent(body);
        }
    }

    private static bool BadObject([NotNullWhen(false)] ITrajectoryObject? obj, double jd) => obj == null || obj.TrajectoryPeriod(jd) == 0;

    private Trajectory? Find(ITrajectoryObject? obj, IViewer? viewer) =>
        obj != null && viewer != null && _trajectories.TryGetValue(viewer, out var paths) && paths.TryGetValue(obj, out var path) ? path : null;

    /// <summary>
    /// PriorityValue is a ratio taken both ways: sampled for 2 and now at 8, or the reverse, gives
    /// 4. Among equals the first one met is kept.
    /// </summary>
    private Trajectory? MostOutdated()
    {
        var (found, most) = ((Trajectory?)null, 0.0);
        foreach (var (_, paths) in _trajectories)
            foreach (var (_, path) in paths)
                if (path.PriorityValue is var value && value > most)
                    (found, most) = (path, value);
        return found;
    }
}
