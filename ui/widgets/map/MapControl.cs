using System.Collections;
using System.Numerics;

namespace Ostrel.Interface.Map;

/// <summary>A map of the world that is dragged and zoomed, with a drawing over it.</summary>
public sealed class MapControl : Control
{
    public const string CustomProviderURLKey = "MapControl.CustomProviderURLKey";

    /// <summary>What the zoom range reads without a map.</summary>
    private const float LargestZoomAnywhere = 20.999f;

    private const float SameColor = 1e-10f;

    // Shares of the way to the wanted zoom, and of a flick's speed, that are left after a second.
    private const double ZoomLeft = 1e-6;
    private const float SpeedLeft = 0.01f;

    /// <summary>Pixels a second; slower a flick is over.</summary>
    private const float LeastSpeed = 5;

    private Vector2 _speed;
    private Vector2 _zoomPoint;
    private float _wantedZoom = MapView.LeastZoom;

    // Set in the template.
    public MapTileSet? TileSet { get; set; }
    public MapTileCache? Cache { get; set; }
    public MapVectorOverlay? Overlay { get; set; }

    /// <summary>Lies under the tiles.</summary>
    public Sprite? Ground { get; set; }

    public Control? Mark { get; set; }

    /// <summary>Longitude and latitude in degrees of the place that has the mark wherever the map shows it.</summary>
    public Vector2? MarkedPlace
    {
        get;
        set
        {
            field = value;
            PlaceMark();
        }
    }

    public MapView? Map => TileSet?.View;

    /// <summary>Address of a tile with "{z}", "{x}" and "{y}"; kept for the next start.</summary>
    public string CustomProviderURL
    {
        get => Cache?.UrlTemplate ?? "";
        set
        {
            if (Cache == null || value == Cache.UrlTemplate)
                return;
            if (Cache.UrlTemplate.Length > 0)
                Cache.ClearAll();
            Cache.UrlTemplate = value;
            PreferencesEx.SetString(CustomProviderURLKey, value);
            PreferencesEx.Save();
        }
    }

    /// <summary>Shown where no tile has come yet.</summary>
    public Color EmptyColor
    {
        get => Ground?.Color ?? default;
        set
        {
            if (Ground is { Color: var old } ground
                && new Vector4(value.R - old.R, value.G - old.G, value.B - old.B, value.A - old.A).LengthSquared() >= SameColor)
                ground.Color = value;
        }
    }

    /// <summary>Longitude and latitude in degrees.</summary>
    public Vector2 Location
    {
        get => Map?.Location ?? default;
        set => SetLocationAndZoom(value);
    }

    public float Zoom
    {
        get => Map?.Zoom ?? MapView.LeastZoom;
        set => SetLocationAndZoom(Location, value);
    }

    public (float Min, float Max) ZoomRange => Map is { } map ? (MapView.LeastZoom, map.LargestZoom) : (MapView.LeastZoom, LargestZoomAnywhere);

    public float SvgOverlayAlpha
    {
        get => Overlay?.Alpha ?? 0;
        set
        {
            if (Overlay != null && Overlay.Alpha != value)
                Overlay.SetAlpha(value);
        }
    }

    public float? SvgOverlayVisualCenterX => Overlay?.VisualCenterX;

    public bool IsRenderEnabled
    {
        get => TileSet?.SceneObject.Active ?? false;
        set => TileSet?.SceneObject.Active = value;
    }

    // A drag on the map moves it, also when the map stands in something that scrolls.
    public override bool HasVerticalRespond => true;
    public override bool HasHorizontalRespond => true;

    public void SetLocationAndZoom(Vector2 location, float? zoom = null)
    {
        if (Map is not { } map)
            return;
        (_speed, _wantedZoom) = (default, zoom ?? map.Zoom);
        map.Set(map.Center, _wantedZoom);
        map.Location = location;
    }

    public void SetSvgOverlay(string? svg, bool needVisualCenterX) => Overlay?.SetSvg(svg, needVisualCenterX);

    /// <summary>Tells when all tiles in view are there.</summary>
    /// <param name="completion">False when one can't be had, the time is up, or the map is gone.</param>
    /// <param name="timeLimit">Seconds; below 0 there is none.</param>
    public void WaitForLoading(Action<bool>? completion, float timeLimit)
    {
        if (completion == null)
            return;
        var start = Clock.Real;
        if (!Check())
            Dispatcher.Instance!.Run(Wait());

        IEnumerator Wait()
        {
            do
                yield return null;
            while (!Check());
        }

        bool Check()
        {
            if (!this.IsAlive() || !SceneObject.ActiveInHierarchy || (timeLimit >= 0 && Clock.Real - start > timeLimit))
                completion(false);
            else if (TileSet is { IsSettled: false })
                return false;
            else
                completion(TileSet is not { HasFailed: true });
            return true;
        }
    }

    public void RedrawMap() => TileSet?.Redraw();
    public void ClearMemoryCache() => Cache?.ClearMemory();
    public void ClearAllCaches() => Cache?.ClearAll();

    public override void OnLayout()
    {
        base.OnLayout();

        // Beyond this the finest tiles would be drawn too large.
        Map?.Resize(Size(false), (MapTileSet.TilePixels << (TileSet?.LargestTileZoom ?? 0)) * Math.Max(1, PixelScale));
    }

    public override void OnBegin(Vector2 pos)
    {
        base.OnBegin(pos);
        (_speed, _wantedZoom) = (default, Zoom);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Map?.Move(deltaPos);
    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => _speed = deltaTime > 0 ? deltaPos / deltaTime : default;
    public override void OnWheel(float wheel) =>
        (_zoomPoint, _wantedZoom) = (Input.Pointer - ScreenMiddle, Math.Clamp(_wantedZoom + wheel, ZoomRange.Min, ZoomRange.Max));

    public override void OnMove2(Vector2[] pos, Vector2[] deltaPos)
    {
        if (Map is not { } map)
            return;
        map.Move((deltaPos[0] + deltaPos[1]) / 2);
        var (before, now) = (Vector2.Distance(pos[0] - deltaPos[0], pos[1] - deltaPos[1]), Vector2.Distance(pos[0], pos[1]));
        if (before <= 0 || now <= 0)
            return;
        map.ZoomAbout(((pos[0] + pos[1]) / 2) - ScreenMiddle, map.Zoom + MathF.Log2(now / before));
        _wantedZoom = map.Zoom;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (PreferencesEx.GetString(CustomProviderURLKey, "") is { Length: > 0 } url)
            Cache?.UrlTemplate = url;
        Map?.Changed += PlaceMark;
    }

    protected override void OnDestroy()
    {
        Map?.Changed -= PlaceMark;
        base.OnDestroy();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        RedrawMap();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ClearMemoryCache();
    }

    protected override void OnUpdate()
    {
        if (Map is not { } map)
            return;
        if (_speed != default)
        {
            map.Move(_speed * Clock.Delta);
            _speed *= MathF.Pow(SpeedLeft, Clock.Delta);
            if (_speed.Length() < LeastSpeed)
                _speed = default;
        }
        if (map.Zoom == _wantedZoom)
            return;
        var left = (float)Math.Pow(ZoomLeft, Clock.Delta) * (map.Zoom - _wantedZoom);
        map.ZoomAbout(_zoomPoint, MathF.Abs(left) < 0.002f ? _wantedZoom : _wantedZoom + left);
    }

    private void PlaceMark()
    {
        Mark?.SceneObject.Active = MarkedPlace != null;
        if (Mark is not { } mark || Map is not { } map || MarkedPlace is not { } place)
            return;
        var (x, y) = MapView.Point(place);

        // Of its copies the one nearest to the middle.
        var way = new Vector2((float)((x - map.Center.X - Math.Round(x - map.Center.X)) * map.WorldPixels), (float)((y - map.Center.Y) * map.WorldPixels));
        mark.BorderMin = 2 * way / PixelScale;
    }
}
