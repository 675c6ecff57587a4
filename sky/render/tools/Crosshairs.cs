/*
 * Draws four bars in one of two looks and writes the direction of view beside them, as altitude
 * and azimuth or as right ascension and declination. Init chooses the look, Enable sets the alpha
 * that Fade approaches in each late update, and SetText refreshes the label. The text is rebuilt
 * only when the direction, the kind of coordinates or the type has changed. Lengths are in points,
 * while SetText takes ring diameters in pixels.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Four bars round the middle of the picture, and the coordinates of what lies there.</summary>
public sealed class Crosshairs : Control
{
    /// <summary>
    /// The change in degrees, or in hours for right ascension, below which the text is kept.
    /// </summary>
    private const double Still = 1e-6;

    // Points.
    private const int Thickness = 2;

    /// <summary>Leaves room for the label of a ring.</summary>
    private const int TextOffset = 64;
    private const int LineHeight = 16;

    /// <summary>Of the ruler's largest ring; the next one with its label reaches to 0.75.</summary>
    private const float BetweenOuterRings = 0.85f;
    private static readonly (int Indent, int Length, string ColorTag) _large = (10, 40, "crosshairsLargeColor"), _small = (5, 14, "crosshairsSmallColor");
    /// <summary>
    /// 64 + 2 * (10 + 40) = 164. The label's middle then stands 82 from the centre, 32 beyond the
    /// end of the longest bar.
    /// </summary>
    private static readonly float _minOffset = TextOffset + (2 * (_large.Indent + _large.Length));

    private ISkySettings? _skySettings;
    private IUISettings? _settings;
    private ITimeData? _timeData;
    private ISkyCamera? _skyViewer;
    private Vector2 _lastRaDec;
    private double _lastAzimuth;
    private double _lastAltitude;
    private int _targetAlpha;
    private bool _needUpdateTexts;
    private CenterCoordinatesType _lastCenter;

    /// <summary>Upper, lower, right and left.</summary>
    public IReadOnlyList<Sprite> Lines { get; set; } = [];
    public SpriteText Coordinates { get; set; } = null!;
    public CrosshairsType Type { get; private set; }

    /// <summary>
    /// Tried again until the viewer is an ISkyCamera, then kept.
    /// </summary>
    private ISkyCamera? SkyViewer => _skyViewer ??= SkyCoreBase.Viewer as ISkyCamera;

    public void Init(CrosshairsType type)
    {
        if (type == Type)
            return;
        (_needUpdateTexts, Type) = (true, type);
        if (type == CrosshairsType.None)
            return;
        Coordinates.SceneObject.Active = type == CrosshairsType.Coordinates;
        // The borders push each bar away from the middle by the same indent, so the order of Lines
        // matters here and in UpdateSize.
        var (indent, _, tag) = Look;
        (Lines[0].BorderMin, Lines[1].BorderMax, Lines[2].BorderMin, Lines[3].BorderMax) = (new(0, indent), new(0, indent), new(indent, 0), new(indent, 0));
        foreach (var line in Lines)
            line.ColorTag = tag;
        // Only after Type is set, since Look depends on it.
        UpdateSize();
        UIUtils.ColorizeRecursively(SceneObject, ToolTone.ByKey);
    }

    public void UpdateSize()
    {
        // Halved on a wide screen: 40 becomes 20, and 14 becomes 7.
        var length = Look.Length / (SkyScreen.Width > SkyScreen.Height ? 2 : 1);
        for (var i = 0; i < Lines.Count; i++)
            Lines[i].DesignSize = Lines[i].InitialSize = i < 2 ? new(Thickness, length) : new(length, Thickness);
    }

    public void UpdateRotation(bool forceRotation) => SceneObject.LocalRotation = forceRotation && SkyViewer?.CustomLandscapeOrientation == true
        ? Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2) : Quaternion.Identity;

    public void Enable(bool enable, bool force)
    {
        // Switching on activates the object at once, because the fade runs in its own late update.
        // Switching off leaves it active until Fade has brought alpha to 0.
        _targetAlpha = enable ? 1 : 0;
        if (enable)
            SceneObject.Active = true;
        if (force)
            Fade();
    }

    /// <summary>Writes the coordinates anew when they have changed, and keeps them outside of the rings.</summary>
    /// <param name="telradDiameter">Pixels, like the next one.</param>
    public void SetText(CenterCoordinatesType center, SelectedToolType tool, float telradDiameter, float rulerDiameter)
    {
        if (SkyViewer is not { } viewer || _timeData == null || SkyCoreBase.Navigator is not { } navigator)
            return;
        // Before the early returns below, as the rings can change while the coordinates stand
        // still.
        Coordinates.BorderMin = new(0, LabelOffset(tool, telradDiameter, rulerDiameter));

        // Back from the other coordinates, the last ones may be the same while the text isn't.
        (_needUpdateTexts, _lastCenter) = (_needUpdateTexts || center != _lastCenter, center);
        var (p, jd) = (viewer.Forward, _timeData.Jd);
        if (center == CenterCoordinatesType.AltAzm)
        {
            var azimuth = MathEx.CircleRemainder(SkyUtils.Azimuth(p, navigator.LookRotation(jd)), 360);
            var altitude = SkyUtils.Altitude(p, navigator.Up(jd));
            // The remainder closes the circle: 359.9999999 and 0.0000001 count as equal. The last
            // values are stored only with a new text, so a slow drift adds up until it shows.
            if (!_needUpdateTexts && Math.Abs(Math.IEEERemainder(azimuth - _lastAzimuth, 360)) < Still && Math.Abs(altitude - _lastAltitude) < Still)
                return;
            (_lastAzimuth, _lastAltitude) = (azimuth, altitude);
            Coordinates.Text = $"{FormatUtils.DegreeToString(azimuth, true)} / {FormatUtils.DegreeToString(altitude, true)}";
        }
        else if (center == CenterCoordinatesType.RaDec)
        {
            var raDec = SkyUtils.WorldToRaDec(p);
            var way = Vector2.Abs(raDec - _lastRaDec);
            if (!_needUpdateTexts && way.X < Still && way.Y < Still)
                return;
            _lastRaDec = raDec;
            Coordinates.Text = $"{FormatUtils.HourToString(raDec.X)} / {FormatUtils.DegreeToString(raDec.Y, true)}";
        }
        _needUpdateTexts = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (_skySettings, _settings, _timeData) =
            (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<IUISettings>(), ServiceInitializer.Instance<ITimeManager>());
        SkyScreen.Changed += UpdateSize;
    }

    protected override void OnDestroy()
    {
        // Otherwise the event would keep the destroyed control and go on calling it.
        SkyScreen.Changed -= UpdateSize;
        base.OnDestroy();
    }

    protected override void OnLateUpdate() => Fade();

    private (int Indent, int Length, string ColorTag) Look => Type == CrosshairsType.Coordinates ? _large : _small;

    // In points; the label's middle stands half as far from the middle of the picture.
    private int LabelOffset(SelectedToolType tool, float telradDiameter, float rulerDiameter)
    {
        var offset = _minOffset;
        // The height in points, less the time machine's offset at both top and bottom unless the
        // settings ignore it.
        var free = (SkyScreen.Height / PixelScale) - (_settings is { IgnoreTimeMachineOffset: false } ? 2 * _settings.TimeMachineOffset : 0);
        if (tool == SelectedToolType.Ruler)
        {
            // The opened time machine would cover it above the rings.
            var rings = rulerDiameter / PixelScale;
            // With 800 free, rings of 700 need 780 and the label goes outside at 764; rings of 740
            // would need 820, so it moves inside to 629.
            offset = rings + TextOffset + LineHeight <= free ? rings + TextOffset : rings * BetweenOuterRings;
        }
        else if (tool == SelectedToolType.Telrad && (telradDiameter / PixelScale) + TextOffset is var around && around > _minOffset)
        {
            // Only a ring that pushes the label beyond the minimum gets here: 150 points give 214,
            // while 80 give 144 and leave 164. The upper limit keeps the label on the screen.
            offset = Math.Min(around, free - TextOffset);
        }
        return Ruler.Even((int)offset);
    }

    private void Fade()
    {
        var shown = Alpha;
        // A step of 1 covers the whole range at once when effects are disabled.
        MathEx.GoTo(ref shown, _targetAlpha, _skySettings?.TemporarilyDisableEffects.Value == true ? 1 : Clock.Delta);
        Alpha = shown;
        // The target counts too: at alpha 0 the object would otherwise switch itself off before a
        // fade-in could begin.
        SceneObject.Active = shown > 0 || _targetAlpha > 0;
    }
}
