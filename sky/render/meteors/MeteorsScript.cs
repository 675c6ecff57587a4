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

    private static readonly Color[] fakeColors =
        [new(1, 0, 0), new(0, 0, 1), new(1, 0.92156863f, 0.015686275f), new(0, 1, 0), new(1, 1, 1), new(1, 0, 1), new(1, 0, 1), new(0, 1, 1)];

    private readonly List<Meteor> _showers = [];
    private readonly Dictionary<BaseMeteorLightScript, Color> meteorLightToFakeColor = [];
    private readonly Dictionary<Meteor, BaseMeteorLightScript> meteorToMeteorLight = [];
    private readonly Queue<BaseMeteorLightScript> meteorCache = new();
    private readonly HashSet<Meteor> meteorsForDisposal = [];
    private readonly List<Meteor> confirmedMeteorsForDisposal = [];
    private readonly Dictionary<Meteor, float> meteorPauses = [];
    private IObjects? objects;
    private ISkyCore? skyCore;
    private ISkySettings? settings;
    private ITimeManager? timeData;
    private IInfoState? infoState;
    private Color baseColor;
    private bool _isOutdated = true;
    private bool isScrollingTime;
    private double scrollingTime;
    private double currentJd;

    /// <summary>Makes an object with a <see cref="BaseMeteorLightScript"/>; set in the scene.</summary>
    public Template? lightTemplate { get; set; }

    /// <summary>Points.</summary>
    public float lineWidth { get; set; } = 2;
    public float tailLengthDeg { get; set; } = 3;

    /// <summary>The last share of the way, on which a meteor fades.</summary>
    public float fadeInterval { get; set; } = 0.1f;

    /// <summary>Seconds.</summary>
    public float minPauseTimeMeteor { get; set; } = 10;
    public float maxPauseTimeMeteor { get; set; } = 20;
    public int cacheSize { get; set; } = 5;

    /// <summary>Gives each shower a colour of its own, to tell their meteors apart.</summary>
    public bool fakeMeteorColors { get; set; }

    protected override void OnStart()
    {
        (objects, skyCore, settings) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkyCore>(), ServiceInitializer.Instance<ISkySettings>());
        (timeData, infoState) = (ServiceInitializer.Instance<ITimeManager>(), ServiceInitializer.Instance<IInfoState>());
        currentJd = timeData?.Jd ?? 0;
        if (settings != null)
            settings.TemporarilyDisableEffects.ValueChanged += EndAll;
        if (objects != null)
            objects.ObjectsUpdated += Outdate;
    }

    protected override void OnDestroy()
    {
        if (settings != null)
            settings.TemporarilyDisableEffects.ValueChanged -= EndAll;
        if (objects != null)
            objects.ObjectsUpdated -= Outdate;
    }

    protected override void OnUpdate()
    {
        if (objects == null || skyCore == null || settings == null || timeData == null)
            return;
        baseColor = Styles.Instance.ColorByKey("object");
        var jd = timeData.Jd;
        var (isFast, hasJumped) = (Math.Abs(timeData.JdSpeed) > Minute, Math.Abs(currentJd - jd) > Minute);
        var hasStopped = hasJumped || (!isFast && isScrollingTime);
        if (hasStopped)
            scrollingTime = Clock.Game;
        (isScrollingTime, currentJd) = (isFast, jd);

        Collect(objects.SkyObjects(SkyObjectType.MeteorShower));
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
        foreach (var shower in meteorToMeteorLight.Keys)
            if (!_showers.Contains(shower))
                meteorsForDisposal.Add(shower);
        _isOutdated = false;
    }

    private void Outdate(SkyObjectType type, IEnumerable<SkyObject>? changed) => _isOutdated |= type == SkyObjectType.MeteorShower;

    /// <summary>A picture is taken: no meteor hangs in it.</summary>
    private void EndAll()
    {
        if (settings?.TemporarilyDisableEffects.Value != true || timeData == null || skyCore == null)
            return;
        UpdateVisibility(onlyLit: false, isStopScrolling: false);
        UpdateTracks();
    }

    private void UpdateTracks()
    {
        var zenith = (Vector3)skyCore!.Navigator.Position(timeData!.Jd);
        foreach (var (shower, light) in meteorToMeteorLight)
        {
            var track = light.Light!;
            track.time -= Clock.Delta;
            if (track.time > 0 || track.alpha > 0)
            {
                var left = track.time / track.totalTime;
                (track.tailPosition, track.headPosition) = (track.At(left), track.At(left - track.tailPart));
                track.alpha = Vector3.Dot(track.headPosition, zenith) > 0 ? Math.Clamp(left / fadeInterval, 0, 1) : 0;
                (light.LineWidth, light.Color) = (lineWidth, fakeMeteorColors ? meteorLightToFakeColor[light] : baseColor);
            }
            if (track.alpha == 0 && meteorsForDisposal.Contains(shower))
                confirmedMeteorsForDisposal.Add(shower);
        }
        foreach (var shower in confirmedMeteorsForDisposal)
            Release(shower);
        confirmedMeteorsForDisposal.Clear();
    }

    private BaseMeteorLightScript? CreateMeteorLight()
    {
        var light = lightTemplate?.Create(SceneObject)?.Get<BaseMeteorLightScript>();
        if (light != null)
            light.Light = new MeteorTrack();
        return light;
    }

    private void Release(Meteor shower)
    {
        meteorsForDisposal.Remove(shower);
        if (!meteorToMeteorLight.Remove(shower, out var light))
            return;
        meteorLightToFakeColor.Remove(light);
        light.SceneObject.Active = false;
        if (meteorCache.Count >= cacheSize)
        {
            light.SceneObject.Destroy();
            return;
        }
        light.SceneObject.Name = "cached";
        light.PrepareForReuse();
        meteorCache.Enqueue(light);
    }
}
