/*
 * Keeps the samples of a path around the current date and finds the date under a point of the
 * screen. RefreshList compares what the last sampling was made for with the present: it either
 * samples all anew, or has SlidePast and SlideFuture trim the ends and set how many samples Extend
 * may add. _pos and _time change in pairs, so one index serves both. HitTest and CanBeCycled read
 * these samples and the visible range as the last refresh left them.
 */
using System.Numerics;

namespace Ostrel.Sky;

// How the line follows time, and which date lies under a finger.
public sealed partial class Trajectory
{
    private const float LeastAlphaForHit = 0.25f;

    /// <summary>The ends of a tail are too dim to be meant.</summary>
    private const double HitPart = 0.8;

    /// <summary>
    /// The nearest sample is sought on the plane at depth 1 before the viewer; only around that
    /// sample is the distance measured in pixels. On false, jd is 0 and pixelDistance
    /// float.MaxValue.
    /// </summary>
    public bool HitTest(Vector2 pos, out double jd, out double pixelDistance)
    {
        (jd, pixelDistance) = (0, float.MaxValue);
        if (_obj == null || _viewer == null || LineMesh == null || Alpha < LeastAlphaForHit || TransformScale == 0)
            return false;
        var (shift, rotation) = (_obj.TrajectoryFocus(_jd, _viewer, true) - _viewer.Position, _obj.TrajectoryRotation(_jd));
        var forward = _viewer.Forward;
        var ray = MathEx.ScreenToWorldPoint(new(pos.X, pos.Y, 1), _viewer.Rotation, _viewer.Tan);
        ray /= Vector3D.Dot(ray, forward);
        var (best, least) = (int.MinValue, double.MaxValue);
        // Every second sample is tested: a skipped one is a neighbour of a tested one, and Nearest
        // follows the line to both neighbours.
        for (var i = _pos.FirstIndex; i <= _pos.LastIndex; i += 2)
        {
            if (i < _firstVisible || i > _lastVisible)
                continue;
            var place = shift + (rotation * _pos[i]);
            var depth = Vector3D.Dot(place, forward);
            if (depth <= 0 || Vector3D.SqrDistance(ray, place / depth) is var distance && distance >= least)
                continue;
            (best, least) = (i, Vector3D.SqrDistance(ray, place / depth));
        }
        // With _from at 500 and a visible range of 400 to 700, a hit counts from 420 to 660.
        if (best == int.MinValue || best < _from + (HitPart * (_firstVisible - _from)) || best > _from + (HitPart * (_lastVisible - _from)))
            return false;

        (jd, pixelDistance) = Nearest(best, best - 1);
        var (otherJd, otherDistance) = Nearest(best, best + 1);
        if (otherDistance <= pixelDistance)
            (jd, pixelDistance) = (otherJd, otherDistance);
        return true;

        // On the piece of line between two samples.
        (double Jd, double Distance) Nearest(int index, int neighbour)
        {
            var start = OnScreen(index);
            var t = 0.0;
            // With a neighbour outside the list or behind the viewer there is no segment to
            // follow: t stays 0 and the sample alone is measured.
            if (neighbour >= _pos.FirstIndex && neighbour <= _pos.LastIndex && OnScreen(neighbour) is { Z: > 0 } end)
            {
                t = NearestOffsetInSegment(pos, (Vector2)start, (Vector2)end);
                start += (end - start) * t;
            }
            return (_time[index] + (t == 0 ? 0 : t * (_time[neighbour] - _time[index])), Vector2.Distance(pos, (Vector2)start));
        }

        Vector3D OnScreen(int index) => MathEx.WorldToScreenPoint(shift + (rotation * _pos[index]), _viewer.Rotation, _viewer.Tan);
    }

    private static double NearestOffsetInSegment(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var (along, length) = (Vector2.Dot(point - from, way), way.LengthSquared());
        // From (0, 0) to (10, 0), the point (4, 3) gives along 40 and length 100, so 0.4. Two
        // equal ends give 1 without a division by zero.
        return length > along ? Math.Max(along / length, 0) : 1;
    }

    /// <summary>True when there are new samples.</summary>
    private bool RefreshList(bool priority)
    {
        var obj = _obj!;
        var (period, scale, orbit, parent) = (obj.TrajectoryPeriod(_jd), Scale, obj.TrajectoryOrbit(_jd), obj.TrajectoryParent(_jd));
        var isElsewhere = orbit != null && _orbit != null && orbit.Parent != _orbit.Parent;
        var way = obj.TrajectoryWay(_jd);
        isElsewhere |= orbit == _orbit && way != _way;
        (_orbit, _way) = (orbit, way);
        // Samples taken for scale 4 are renewed at 2 or less and at 8 or more, but for that reason
        // only with priority. Another centre or a date outside the samples can't wait for it.
        if (isElsewhere || (priority && (_scale >= 2 * scale || _scale <= scale / 2))
            || parent != _parent || _time.Count < 2 || _jd < _time.First || _jd > _time.Last)
        {
            (_scale, _parent) = (scale, parent);
            SampleAll(isWhole: AppearingTime == 0);
            return true;
        }

        // Found before the slides, which count from it, and used again after them: an index must
        // keep its sample while the ends change.
        _from = FindJDInList(_jd);
        var (pastEnd, pastBegin) = (TimeBack(period, _pastPart.End), TimeBack(period, _pastPart.Begin));
        var (futureBegin, futureEnd) = (TimeForward(period, _futurePart.Begin), TimeForward(period, _futurePart.End));
        SlidePast(pastEnd, pastBegin);
        SlideFuture(futureEnd, futureBegin);
        var isNew = Extend(isWhole: AppearingTime == 0);
        _firstVisible = Math.Max(_from - _pastCount.Begin, FindJDInList(pastBegin)) + 1;
        _lastVisible = Math.Min(_from + _futureCount.Begin, FindJDInList(futureBegin));
        return isNew;
    }

    private void SlidePast(double end, double begin)
    {
        var count = _time.Count;
        while (_time.Count > 0 && (_time.FirstIndex < _from - _pastCount.End || _time.First < end))
        {
            _time.RemoveFirst();
            _pos.RemoveFirst();
        }
        // Refilling begins only when nothing was dropped and the tail is short of Begin in both
        // points and time. With Begin 300, End 400 and 250 samples held, 150 more are allowed.
        if (_time.Count == count && _time.FirstIndex > _from - _pastCount.Begin && _time.First > begin)
            _pastLeft = _pastCount.End - (_from - _time.FirstIndex);
    }

    private void SlideFuture(double end, double begin)
    {
        var count = _time.Count;
        while (_time.Count > 0 && (_time.LastIndex > _from + _futureCount.End || _time.Last > end))
        {
            _time.RemoveLast();
            _pos.RemoveLast();
        }
        if (_time.Count == count && _time.LastIndex < _from + _futureCount.Begin && _time.Last < begin)
            _futureLeft = _futureCount.End - (_time.LastIndex - _from);
    }

    /// <summary>Whether the drawn points close into a whole orbit.</summary>
    private bool CanBeCycled()
    {
        if (_pos.Count <= 1 || _pos.Count >= _pastCount.End + _futureCount.End || _firstVisible < _pos.FirstIndex || _firstVisible > _pos.LastIndex)
            return false;
        var (obj, jd) = (_obj!, _time[_firstVisible]);
        var period = obj.TrajectoryPeriod(jd);
        if (_time.Last - _time.First < period)
            return false;
        var size = Math.Min(obj.TrajectorySize(jd, true), obj.TrajectorySize(jd + period, true));
        // One period later the object must be back within a hundredth of the smaller size: closer
        // than 1 for a size of 100.
        return Vector3D.Distance(_pos[_firstVisible], obj.TrajectoryPosition(jd + period, true)) < 0.01 * size;
    }
}
