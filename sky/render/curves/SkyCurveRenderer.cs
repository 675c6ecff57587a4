using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Keeps a copy of the body at each moment of the curve that is in view, and uses those again that are no longer wanted.</summary>
public sealed class SkyCurveRenderer : Component
{
    // In a frame, or a curve would hold up the sky. That of a photo stands for a few frames only, and has to be whole.
    private const int MostNewCopies = 4;

    // A finger is wider than a point in the sky.
    private const float LeastReachPoints = 8;

    private readonly Dictionary<double, SkyCurveSolarSceneObject> _bodyCopies = [];
    private readonly HashSet<double> _updatedObjects = [];
    private readonly List<double> _objectJd = [];
    private readonly Queue<SkyCurveSolarSceneObject> _cache = [];
    private readonly Queue<SkyCurvePosition> _pointsToAdd = [];
    private SolarObject? _solarObject;
    private SkyCurveType _curveType;
    private ITimeData? _currentTime;
    private bool _isHorizontal;
    private double? _orderByJd;

    /// <summary>Set in the scene.</summary>
    public Template? BodyTemplate { get; set; }

    public void Prepare(SkyCurveType type, SolarObject obj, ITimeData timeData, bool isHorizontal, double? orderByJd)
    {
        if (type != _curveType || obj != _solarObject)
            ResetCurve();
        _curveType = type;
        _solarObject = obj;
        _currentTime = timeData;
        _isHorizontal = isHorizontal;
        _orderByJd = orderByJd;
        foreach (var (_, copy) in _bodyCopies)
            copy.OrderByJd = orderByJd;
    }

    /// <summary>Once a frame.</summary>
    public void UpdateTimes(IReadOnlyList<SkyCurvePosition> points)
    {
        _updatedObjects.Clear();
        _pointsToAdd.Clear();
        for (var i = 0; i < points.Count; i++)
        {
            if (_bodyCopies.TryGetValue(points[i].Jd, out var copy))
            {
                copy.UpdateTime(points[i]);
                _updatedObjects.Add(points[i].Jd);
            }
            else
            {
                _pointsToAdd.Enqueue(points[i]);
            }
        }

        if (_updatedObjects.Count < _bodyCopies.Count)
            Rest();
        for (var made = 0; _pointsToAdd.Count > 0 && (made < MostNewCopies || SkyScreen.IsUsed);)
        {
            if (!_cache.TryDequeue(out var copy))
            {
                copy = CreateCopy(_pointsToAdd.Peek());
                made++;
            }
            if (copy == null)
                return;
            var point = _pointsToAdd.Dequeue();
            copy.OrderByJd = _orderByJd;
            copy.UpdateTime(point);
            copy.SceneObject.Active = true;
            _bodyCopies[point.Jd] = copy;
        }
    }

    /// <summary>The moment whose copy is hit, if there is one.</summary>
    /// <param name="pos">Pixels from the lower left corner.</param>
    public SkyCurvePosition? HitTest(Vector2 pos)
    {
        if (SkyCoreBase.Viewer is not { } viewer || _solarObject == null)
            return null;
        var (nearest, least) = ((SkyCurvePosition?)null, double.MaxValue);
        foreach (var (jd, copy) in _bodyCopies)
        {
            var place = viewer.WorldToScreenCenteredPoint(copy.PositionData!.Position - viewer.Position);
            if (place.Z <= 0)
                continue;
            var away = Math.Sqrt(Math.Pow(place.X - pos.X + (SkyScreen.Width / 2.0), 2) + Math.Pow(place.Y - pos.Y + (SkyScreen.Height / 2.0), 2));
            if (away < least && away < Math.Max(viewer.GlobeSize(_solarObject, jd), LeastReachPoints * Utils.PixelScale(1)))
                (nearest, least) = (copy.PositionData, away);
        }
        return nearest;
    }

    public void ResetCurve()
    {
        foreach (var (_, copy) in _bodyCopies)
            copy.SceneObject.Destroy();
        foreach (var copy in _cache)
            copy.SceneObject.Destroy();
        _bodyCopies.Clear();
        _cache.Clear();
        _pointsToAdd.Clear();
        _solarObject = null;
        SkyCurveMoonSharedSpriteSurface.Forget();
    }

    private void Rest()
    {
        foreach (var (jd, _) in _bodyCopies)
            if (!_updatedObjects.Contains(jd))
                _objectJd.Add(jd);
        foreach (var jd in _objectJd)
        {
            _bodyCopies.Remove(jd, out var copy);
            copy!.SceneObject.Active = false;
            _cache.Enqueue(copy);
        }
        _objectJd.Clear();
    }

    private SkyCurveSolarSceneObject? CreateCopy(SkyCurvePosition point)
    {
        if (SkyCoreBase.Viewer is not { } viewer || ServiceInitializer.Instance<IInfoState>() is not { } infoState
            || _currentTime == null || _solarObject == null)
            return null;
        if (BodyTemplate?.Create(SceneObject, static root => root.Active = false).Get<SkyCurveSolarSceneObject>() is not { } copy)
            return null;
        (copy.UseSharedTexture, copy.IsHorizontal) = (SkyCurveFactory.IsMoon(_solarObject) && _curveType == SkyCurveType.DayPass, _isHorizontal);
        copy.IsAlwaysVisible = true;
        var tags = SolarTags.Of(ServiceInitializer.Instance<ISkyObjectsInfoProvider>(), _solarObject);
        copy.Create(_solarObject, new CurveTimeData(_currentTime, point.Jd), viewer, infoState, tags[0], tags);
        return copy;
    }
}
