/*
 * Finds the constellation nearest to the middle of the view and measures how long it has stayed
 * so. UpdateNearest runs once in each visibility pass; it sets Nearest and two timers, which
 * Wanted compares with VisibilityTime. The search first picks three constellations by the
 * direction of their middles and then compares only the stars of these. The lists of
 * constellations and star directions are kept between passes, and OnObjectsUpdated clears them
 * when the constellations change.
 */
using System.Numerics;

namespace Ostrel.Sky;

// The constellation that the user looks at: the one whose star is nearest to the middle of the view.
public partial class ConstellationsScript
{
    /// <summary>Seconds for which it must stay the nearest one before its figure appears.</summary>
    private const float VisibilityTime = 0.5f;
    /// <summary>
    /// A lower limit for the step of the timers: shorter frames count as 0.025.
    /// </summary>
    private const float SlowestFrame = 0.025f;

    private readonly Dictionary<Constellation, Vector3[]> _starDirections = [];
    /// <summary>
    /// Sorted by rising cosine, so the best candidate is last and the first is the one to drop out.
    /// </summary>
    private readonly (float Cosine, Constellation? Constellation)[] _candidates = new (float, Constellation?)[3];
    private float _imageVisibleTimer;
    private float _graphVisibleTimer;

    public Constellation? Nearest { get; private set; }

    private void UpdateNearest(bool force)
    {
        var found = FindNearest();
        var step = Math.Max(Clock.Delta, SlowestFrame);
        // EqualModels is false when either one is null, so IsVisible is reached only with two
        // constellations.
        var isSamePicture = EqualModels(found, Nearest) && (IsVisible(found!) || IsVisible(Nearest!));
        // This timer runs on while the view moves between constellations that share a picture; the
        // one for the graph starts again. With steps of 0.2 it goes 0, 0.2, 0.4, 0.6 and passes
        // VisibilityTime at the fourth pass. Under force it is 1 from the second pass on.
        _imageVisibleTimer = !isSamePicture ? 0 : force ? 1 : _imageVisibleTimer + step;
        var isSame = found != null && found == Nearest && IsVisible(found);
        _graphVisibleTimer = !isSame ? 0 : force ? 1 : _graphVisibleTimer + step;
        Nearest = found;
    }

    private bool IsVisible(Constellation constellation) => SkyCoreBase.Viewer?.IsVisible(constellation, _timeData?.Jd ?? 0) ?? false;

    /// <summary>The three whose middles are nearest are asked for their stars.</summary>
    private Constellation? FindNearest()
    {
        if (SkyCoreBase.Viewer is not { } viewer || _objects == null || _settings == null)
            return null;
        var center = (Vector3)viewer.Forward.Normalized;
        // Empty places have a cosine of 0, so a constellation more than 90 degrees from the middle
        // doesn't get in.
        Array.Clear(_candidates);
        foreach (var constellation in Regular())
        {
            if (constellation.StarIds == null || constellation.Magnitude > _settings.LimitMagnitude.Value)
                continue;
            var cosine = Vector3.Dot((Vector3)constellation.Direction, center);
            var place = _candidates.Length - 1;
            while (place >= 0 && cosine < _candidates[place].Cosine)
                place--;
            if (place < 0)
                continue;
            // Moves the weaker ones down by one and drops the first. With 0.5, 0.7 and 0.9 in
            // place, a cosine of 0.8 stops at index 1, and the result is 0.7, 0.8 and 0.9.
            for (var i = 0; i < place; i++)
                _candidates[i] = _candidates[i + 1];
            _candidates[place] = (cosine, constellation);
        }

        var (nearest, best) = ((Constellation?)null, float.PositiveInfinity);
        foreach (var (_, constellation) in _candidates)
        {
            if (constellation == null)
                continue;
            foreach (var star in StarDirections(constellation))
            {
                // The square is enough for a comparison and spares the root.
                var distance = Vector3.DistanceSquared(star, center);
                if (distance < best)
                    (nearest, best) = (constellation, distance);
            }
        }
        return nearest;
    }

    private List<Constellation> Regular()
    {
        // Filled at the first call after a clear. Callers must have checked _objects, and must not
        // change the list, which is the shared one.
        if (_regular.Count == 0)
            foreach (var constellation in _objects!.SkyObjects<Constellation>(SkyObjectType.Constellation))
                if (constellation.IsRegular)
                    _regular.Add(constellation);
        return _regular;
    }

    private Vector3[] StarDirections(Constellation constellation)
    {
        if (_starDirections.TryGetValue(constellation, out var known))
            return known;
        // Ids for which no star is found are left out. The result is kept even if it is empty, so
        // the stars are not looked up in every pass.
        var stars = constellation.StarIds!.Select(id => _findStar!(id)).OfType<Star>();
        return _starDirections[constellation] = [.. stars.Select(star => (Vector3)star.Direction)];
    }
}
