using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Lets meteors fall out of the radiant of each shower of the season, one after the other.</summary>
[Order(-200)]
public sealed partial class MeteorsScript : Component
{
    /// <summary>Radius of the sphere on which they fall.</summary>
    private const float FACTOR = 1024;

    /// <summary>Days a second: faster than a minute a second the sky is scrolled, not watched.</summary>
    private const double Minute = 1 / 1440.0;

    private static readonly Color[] _fakeColors =
        [new(1, 0, 0), new(0, 0, 1), new(1, 0.92156863f, 0.015686275f), new(0, 1, 0), new(1, 1, 1), new(1, 0, 1), new(1, 0, 1), new(0, 1, 1)];

    private readonly List<Meteor> _showers = [];
    private readonly Dictionary<BaseMeteorLightScript, Color> _meteorLightToFakeColor = [];
    private readonly Dictionary<Meteor, BaseMeteorLightScript> _meteorToMeteorLight = [];
    private readonly Queue<BaseMeteorLightScript> _meteorCache = new();
    private readonly HashSet<Meteor> _meteorsForDisposal = [];
    private readonly List<Meteor> _confirmedMeteorsForDisposal = [];
    private readonly Dictionary<Meteor, float> _meteorPauses = [];
    private IObjects? _objects;
    private ISkyCore? _skyCore;
    private ISkySettings? _settings;
    private ITimeManager? _timeData;
    private IInfoState? _infoState;
    private Color _baseColor;
    private bool _isOutdated = true;
    private bool _isScrollingTime;
    private double _scrollingTime;
    private double _currentJd;

    /// <summary>Makes an object with a <see cref="BaseMeteorLightScript"/>; set in the scene.</summary>
    public Template? LightTemplate { get; set; }

    /// <summary>Points.</summary>
    public float LineWidth { get; set; } = 2;
    public float TailLengthDeg { get; set; } = 3;

    /// <summary>The last share of the way, on which a meteor fades.</summary>
    public float FadeInterval { get; set; } = 0.1f;

    /// <summary>Seconds.</summary>
    public float MinPauseTimeMeteor { get; set; } = 10;
    public float MaxPauseTimeMeteor { get; set; } = 20;
    public int CacheSize { get; set; } = 5;

    /// <summary>Gives each shower a colour of its own, to tell their meteors apart.</summary>
    public bool FakeMeteorColors { get; set; }

    protected override void OnStart()
    {
        (_objects, _skyCore, _settings) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkyCore>(), ServiceInitializer.Instance<ISkySettings>());
        (_timeData, _infoState) = (ServiceInitializer.Instance<ITimeManager>(), ServiceInitializer.Instance<IInfoState>());
        _currentJd = _timeData?.Jd ?? 0;
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged += EndAll;
        if (_objects != null)
            _objects.ObjectsUpdated += Outdate;
    }

    protected override void OnDestroy()
    {
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged -= EndAll;
        if (_objects != null)
            _objects.ObjectsUpdated -= Outdate;
    }

    protected override void OnUpdate()
    {
        if (_objects == null || _skyCore == null || _settings == null || _timeData == null)
            return;
        _baseColor = Styles.Instance.ColorByKey("object");
        var jd = _timeData.Jd;
        var (isFast, hasJumped) = (Math.Abs(_timeData.JdSpeed) > Minute, Math.Abs(_currentJd - jd) > Minute);
        var hasStopped = hasJumped || (!isFast && _isScrollingTime);
        if (hasStopped)
            _scrollingTime = Clock.Game;
        (_isScrollingTime, _currentJd) = (isFast, jd);

        Collect(_objects.SkyObjects(SkyObjectType.MeteorShower));
        UpdateVisibility(onlyLit: isFast, hasStopped);
        UpdateTracks();
    }

    /// <summary>A shower that was replaced or has gone keeps its light until its meteor has fallen.</summary>
    private void Collect(IReadOnlyCollection<SkyObject> known)
    {
        if (!_isOutdated && known.Count == _showers.Count)
            return;
        _showers.Clear();
        _showers.AddRange(known.OfType<Meteor>());
        foreach (var shower in _meteorToMeteorLight.Keys)
            if (!_showers.Contains(shower))
                _meteorsForDisposal.Add(shower);
        _isOutdated = false;
    }

    private void Outdate(SkyObjectType type, IEnumerable<SkyObject>? changed) => _isOutdated |= type == SkyObjectType.MeteorShower;

    /// <summary>A picture is taken: no meteor hangs in it.</summary>
    private void EndAll()
    {
        if (_settings?.TemporarilyDisableEffects.Value != true || _timeData == null || _skyCore == null)
            return;
        UpdateVisibility(onlyLit: false, isStopScrolling: false);
        UpdateTracks();
    }

    private void UpdateTracks()
    {
        var zenith = (Vector3)_skyCore!.Navigator.Position(_timeData!.Jd);
        foreach (var (shower, light) in _meteorToMeteorLight)
        {
            var track = light.Light!;
            track.Time -= Clock.Delta;
            if (track.Time > 0 || track.Alpha > 0)
            {
                var left = track.Time / track.TotalTime;
                (track.TailPosition, track.HeadPosition) = (track.At(left), track.At(left - track.TailPart));
                track.Alpha = Vector3.Dot(track.HeadPosition, zenith) > 0 ? Math.Clamp(left / FadeInterval, 0, 1) : 0;
                (light.LineWidth, light.Color) = (LineWidth, FakeMeteorColors ? _meteorLightToFakeColor[light] : _baseColor);
            }
            if (track.Alpha == 0 && _meteorsForDisposal.Contains(shower))
                _confirmedMeteorsForDisposal.Add(shower);
        }
        foreach (var shower in _confirmedMeteorsForDisposal)
            Release(shower);
        _confirmedMeteorsForDisposal.Clear();
    }

    private BaseMeteorLightScript? CreateMeteorLight()
    {
        var light = LightTemplate?.Create(SceneObject)?.Get<BaseMeteorLightScript>();
        if (light != null)
            light.Light = new MeteorTrack();
        return light;
    }

    private void Release(Meteor shower)
    {
        _meteorsForDisposal.Remove(shower);
        if (!_meteorToMeteorLight.Remove(shower, out var light))
            return;
        _meteorLightToFakeColor.Remove(light);
        light.SceneObject.Active = false;
        if (_meteorCache.Count >= CacheSize)
        {
            light.SceneObject.Destroy();
            return;
        }
        light.SceneObject.Name = "cached";
        light.PrepareForReuse();
        _meteorCache.Enqueue(light);
    }
}
