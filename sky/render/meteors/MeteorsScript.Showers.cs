using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Which showers are active, and when their next meteor starts.</summary>
public sealed partial class MeteorsScript
{
    private const float MeteorDuration = 80;

    private readonly double[] _newYears = new double[4];
    private int _yearOfNewYears;
    private AstronomyTimeZoneInfo? _zoneOfNewYears;

    private void UpdateVisibility(bool onlyLit, bool isStopScrolling)
    {
        var animate = _settings!.MeteorShowerAnimation.Value && !_settings.TemporarilyDisableEffects.Value;
        var (jd, navigator) = (_timeData!.Jd, _skyCore!.Navigator);
        var date = new AstroDate(jd, _skyCore.SkyParamsProvider().Now.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        FindNewYears(date);
        var isNight = _settings.AtmosphereVisible.Value && _objects?.Sun is { } sun && sun.GetAltitude(jd, navigator) < 0;
        foreach (var shower in _showers)
        {
            if (onlyLit && !_meteorToMeteorLight.ContainsKey(shower))
                continue;
            if (!animate)
            {
                shower.Visible = false;
                Dispose(shower, immediately: true);
                continue;
            }

            var isSelected = shower.IsEqualTo(SkyCoreBase.SelectedObject) || shower.IsEqualTo(_infoState?.SkyObject);
            if (!isSelected && !isNight)
            {
                // One that is falling falls to its end.
                shower.Visible = false;
                continue;
            }

            var season = ShowerSeason.Nearest(_newYears, shower.StartDay, shower.FinishDay, shower.PeakDay, jd);
            if (MustBeShownAfterDelay(shower, isStopScrolling) & season.Contains(jd))
            {
                UpdateLight(shower, season, isSelected, date);
                shower.Visible = true;
            }
            else
            {
                Dispose(shower, immediately: false);
                shower.Visible = isSelected;
            }
        }
    }

    private void FindNewYears(AstroDate date)
    {
        if (_yearOfNewYears == date.Year && _zoneOfNewYears == date.TimeZone)
            return;
        (_yearOfNewYears, _zoneOfNewYears) = (date.Year, date.TimeZone);
        for (var i = 0; i < _newYears.Length; i++)
            _newYears[i] = new AstroDate(date.Year - 1 + i, 1, 1, date.TimeZone).Jd;
    }

    private void Dispose(Meteor shower, bool immediately)
    {
        if (!_meteorToMeteorLight.TryGetValue(shower, out var light))
            return;
        _meteorsForDisposal.Add(shower);
        if (immediately)
            light.Light!.Alpha = light.Light.Time = 0;
    }

    /// <summary>After the time was turned the sky takes a few seconds, for each shower other ones, before meteors fall again.</summary>
    private bool MustBeShownAfterDelay(Meteor shower, bool isStopScrolling)
    {
        if (isStopScrolling)
            _meteorPauses[shower] = RandomSource.Range(5f, 15f);
        if (!_meteorPauses.TryGetValue(shower, out var delay))
            return true;
        if (Clock.Game - _scrollingTime < delay)
            return false;
        _meteorPauses.Remove(shower);
        return true;
    }

    private void UpdateLight(Meteor shower, ShowerSeason season, bool isSelected, AstroDate date)
    {
        if (_meteorToMeteorLight.TryGetValue(shower, out var light) && light.Light is { } known && known.Time >= -known.PauseTime)
        {
            if (known.Date.Date == date.Date)
                return;
            (known.PauseTime, known.Date) = (Math.Min(known.PauseTime, CalculatePauseTime(shower, season, isSelected)), date);
            return;
        }

        // From anywhere in the sky, straight away from the radiant.
        var radiant = SkyUtils.RaDecToWorld(shower.Ra, shower.Dec).Normalized;
        var place = RandomSource.InCircle;
        var start = QuaternionD.LookRotation(radiant) * new Vector3D(place.X, Math.Sqrt(Math.Max(1 - place.LengthSquared(), 0)), place.Y);
        var (size, bend) = (RandomSource.Range(1f, 2f), RandomSource.Range(MathF.PI / 3, MathF.PI / 2));
        var arc = size * bend;
        if (light == null)
        {
            light = _meteorCache.Count > 0 ? _meteorCache.Dequeue() : CreateMeteorLight();
            if (light == null)
                return;
            light.SceneObject.Name = shower.Name ?? "";
            light.SceneObject.Active = true;
            _meteorLightToFakeColor[light] = _fakeColors[_meteorToMeteorLight.Count % _fakeColors.Length];
            _meteorToMeteorLight.Add(shower, light);
        }

        var track = light.Light!;
        (track.Axis, track.Arc) = (Vector3D.Cross(radiant, start).Normalized, arc);
        track.StartPosition = track.HeadPosition = track.TailPosition = (Vector3)(start * FACTOR);
        track.FinishPosition = track.At(0);
        track.TotalTime = track.Time = arc * MeteorDuration / Math.Max(shower.Speed, 1);
        (track.TailPart, track.Alpha, track.Date, track.Scale) =
            (float.DegreesToRadians(TailLengthDeg) / arc, 1, date, size / Math.Max(shower.PopulationIndex, 1));
        track.PauseTime = CalculatePauseTime(shower, season, isSelected);
    }

    /// <summary>Seconds.</summary>
    private float CalculatePauseTime(Meteor shower, ShowerSeason season, bool isSelected) =>
        RandomSource.Range(MinPauseTimeMeteor, MaxPauseTimeMeteor) / season.Frequency(shower.Zhr, _timeData!.Jd, isSelected);
}
