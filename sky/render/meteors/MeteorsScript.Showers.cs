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
        var animate = settings!.MeteorShowerAnimation.Value && !settings.TemporarilyDisableEffects.Value;
        var (jd, navigator) = (timeData!.Jd, skyCore!.Navigator);
        var date = new AstroDate(jd, skyCore.SkyParamsProvider().Now.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        FindNewYears(date);
        var isNight = settings.AtmosphereVisible.Value && objects?.Sun is { } sun && sun.GetAltitude(jd, navigator) < 0;
        foreach (var shower in _showers)
        {
            if (onlyLit && !meteorToMeteorLight.ContainsKey(shower))
                continue;
            if (!animate)
            {
                shower.visible = false;
                Dispose(shower, immediately: true);
                continue;
            }

            var isSelected = shower.IsEqualTo(SkyCoreBase.SelectedObject) || shower.IsEqualTo(infoState?.SkyObject);
            if (!isSelected && !isNight)
            {
                // One that is falling falls to its end.
                shower.visible = false;
                continue;
            }

            var season = ShowerSeason.Nearest(_newYears, shower.startDay, shower.finishDay, shower.peakDay, jd);
            if (MustBeShownAfterDelay(shower, isStopScrolling) & season.Contains(jd))
            {
                UpdateLight(shower, season, isSelected, date);
                shower.visible = true;
            }
            else
            {
                Dispose(shower, immediately: false);
                shower.visible = isSelected;
            }
        }
    }

    private void FindNewYears(AstroDate date)
    {
        if (_yearOfNewYears == date.year && _zoneOfNewYears == date.timeZone)
            return;
        (_yearOfNewYears, _zoneOfNewYears) = (date.year, date.timeZone);
        for (var i = 0; i < _newYears.Length; i++)
            _newYears[i] = new AstroDate(date.year - 1 + i, 1, 1, date.timeZone).jd;
    }

    private void Dispose(Meteor shower, bool immediately)
    {
        if (!meteorToMeteorLight.TryGetValue(shower, out var light))
            return;
        meteorsForDisposal.Add(shower);
        if (immediately)
            light.Light!.alpha = light.Light.time = 0;
    }

    /// <summary>After the time was turned the sky takes a few seconds, for each shower other ones, before meteors fall again.</summary>
    private bool MustBeShownAfterDelay(Meteor shower, bool isStopScrolling)
    {
        if (isStopScrolling)
            meteorPauses[shower] = RandomSource.Range(5f, 15f);
        if (!meteorPauses.TryGetValue(shower, out var delay))
            return true;
        if (Clock.Game - scrollingTime < delay)
            return false;
        meteorPauses.Remove(shower);
        return true;
    }

    private void UpdateLight(Meteor shower, ShowerSeason season, bool isSelected, AstroDate date)
    {
        if (meteorToMeteorLight.TryGetValue(shower, out var light) && light.Light is { } known && known.time >= -known.pauseTime)
        {
            if (known.date.Date == date.Date)
                return;
            (known.pauseTime, known.date) = (Math.Min(known.pauseTime, CalculatePauseTime(shower, season, isSelected)), date);
            return;
        }

        // From anywhere in the sky, straight away from the radiant.
        var radiant = SkyUtils.RaDecToWorld(shower.ra, shower.dec).normalized;
        var place = RandomSource.InCircle;
        var start = QuaternionD.LookRotation(radiant) * new Vector3D(place.X, Math.Sqrt(Math.Max(1 - place.LengthSquared(), 0)), place.Y);
        var (size, bend) = (RandomSource.Range(1f, 2f), RandomSource.Range(MathF.PI / 3, MathF.PI / 2));
        var arc = size * bend;
        if (light == null)
        {
            light = meteorCache.Count > 0 ? meteorCache.Dequeue() : CreateMeteorLight();
            if (light == null)
                return;
            light.SceneObject.Name = shower.name ?? "";
            light.SceneObject.Active = true;
            meteorLightToFakeColor[light] = fakeColors[meteorToMeteorLight.Count % fakeColors.Length];
            meteorToMeteorLight.Add(shower, light);
        }

        var track = light.Light!;
        (track.Axis, track.Arc) = (Vector3D.Cross(radiant, start).normalized, arc);
        track.startPosition = track.headPosition = track.tailPosition = (Vector3)(start * FACTOR);
        track.finishPosition = track.At(0);
        track.totalTime = track.time = arc * MeteorDuration / Math.Max(shower.speed, 1);
        (track.tailPart, track.alpha, track.date, track.scale) =
            (float.DegreesToRadians(tailLengthDeg) / arc, 1, date, size / Math.Max(shower.populationIndex, 1));
        track.pauseTime = CalculatePauseTime(shower, season, isSelected);
    }

    /// <summary>Seconds.</summary>
    private float CalculatePauseTime(Meteor shower, ShowerSeason season, bool isSelected) =>
        RandomSource.Range(minPauseTimeMeteor, maxPauseTimeMeteor) / season.Frequency(shower.zhr, timeData!.Jd, isSelected);
}
