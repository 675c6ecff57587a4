/*
 * Runs the grid from frame to frame and keeps its records. OnLateUpdate calls UpdateVisibility,
 * which builds a GridView, lets FindLines stamp and create what is wanted, and then has Place move
 * and fade whatever is active. _lines holds the records, with or without a scene object, while the
 * two active lists hold just those that have one. Colours are pushed on events and when the tones
 * change, through UpdateColor and Paint. Forget clears out old records now and then.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>The grid of coordinates: of the horizon or of the equator, with steps that follow the field of view.</summary>
public sealed partial class Grid : Component
{
    /// <summary>Lines and captions that nobody has seen for so many frames are forgotten.</summary>
    private const int FramesToForget = 600;

    private static readonly PropertyId _lineColorId = "_LineColor", _lineWidthId = "_LineWidth",
        _alphaId = "_Alpha", _forwardId = "_LocalForward", _holeId = "_PolarHole";

    /// <summary>All that were seen lately. Parallels serve both grids.</summary>
    private readonly Dictionary<(bool IsMeridian, bool IsEquatorial, int Level, int Angle), GridLine> _lines = [];
    /// <summary>
    /// A line is in here exactly as long as its Line is set: Show adds it, Place removes it.
    /// </summary>
    private readonly List<GridLine> _activeLines = [];
    private readonly List<GridCaption> _activeCaptions = [];

    private IObjects? _objects;
    private ITimeData? _timeData;
    private ISkySettings? _settings;
    private IRealityPlaneState? _reality;
    private CaptionsScript? _names;
    private bool _isEquatorial;
    private Color _color;

    // Its numbers are read like the names.
    private ((float, float), (float, float)) _tones;

    // Set in the scene.
    public Template? MeridianTemplate { get; set; }
    public Template? ParallelTemplate { get; set; }
    public Template? CaptionTemplate { get; set; }

    /// <summary>Points.</summary>
    public float LineWidth { get; set; } = 2;

    protected override void OnStart()
    {
        (_objects, _timeData) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ITimeManager>());
        (_settings, _reality) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<IRealityPlaneState>());
        // Each subscription here has its counterpart in OnDestroy; one left behind would call into
        // a destroyed grid.
        Styles.Instance.OnModeChanged += UpdateColor;
        Accessibility.PreferredContentSizeChanged += UpdateFontSize;
        if (_reality != null)
            _reality.RealityChanged += OnRealityChanged;
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged += OnEffectsChanged;
        UpdateColor();
        _names = SceneObject.FindAny<CaptionsScript>();
    }

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= UpdateColor;
        Accessibility.PreferredContentSizeChanged -= UpdateFontSize;
        if (_reality != null)
            _reality.RealityChanged -= OnRealityChanged;
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged -= OnEffectsChanged;
    }

    // After the viewer has moved.
    protected override void OnLateUpdate()
    {
        UpdateVisibility(false);
        if (_tones != SkyObjectCaption.Tones)
            UpdateColor();
    }

    private void UpdateVisibility(bool force)
    {
        // FindLines and Place use the settings, the time and the navigator without asking again,
        // so they rely on this check.
        if (_settings == null || _timeData == null || _objects?.Earth is not { } earth
            || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator)
            return;
        var kind = _settings.GridVisible.Value;
        // When switched off, work goes on until the last line and caption have faded out and been
        // removed.
        if (kind == GridVisibility.Off && _activeLines.Count == 0 && _activeCaptions.Count == 0)
            return;
        if (kind != GridVisibility.Off && _isEquatorial != (kind == GridVisibility.Equatorial))
        {
            // The other grid has another frame, so old lines would jump. With alpha 0 they are
            // destroyed in Place, or start their fade anew if they are wanted again, as parallels
            // may be. While the grid is off the kind stays, so it fades out in its own frame.
            _isEquatorial = !_isEquatorial;
            foreach (var line in _activeLines)
                line.Alpha = 0;
        }
        var view = new GridView(_isEquatorial,
            _isEquatorial ? EquatorialFrame(earth.EquatorialRotation(_timeData.Jd)) : navigator.LookRotation(_timeData.Jd), viewer);
        if (kind != GridVisibility.Off)
            FindLines(view);

        // A step of 1 ends a fade in a single frame; otherwise it lasts until the deltas add up to
        // 0.5.
        var step = force || _settings.TemporarilyDisableEffects.Value ? 1 : 2 * Clock.Delta;
        // Backwards, because Place may remove the entry it is given.
        for (var i = _activeLines.Count - 1; i >= 0; i--)
            Place(_activeLines[i], view, viewer, step);
        for (var i = _activeCaptions.Count - 1; i >= 0; i--)
            Place(_activeCaptions[i], view, viewer, step);
        if (Clock.Frame % FramesToForget == 0)
            Forget();
    }

    // Azimuth 0 is the point of right ascension 0.
    private static QuaternionD EquatorialFrame(QuaternionD earth) => QuaternionD.AngleAxis(-Math.PI / 2, earth * Vector3D.Up) * earth;

    private void Forget()
    {
        var oldest = Clock.Frame - FramesToForget;
        // Removing during the walk is allowed for a Dictionary in modern .NET; adding would break
        // the enumeration. Captions go first, so a line that loses its last one can go in the same
        // pass. As this runs every 600 frames, a record may outlast its last use by nearly 1200.
        foreach (var (key, line) in _lines)
        {
            foreach (var (position, caption) in line.Captions)
                if (caption.Text == null && caption.FrameWhenAsked < oldest)
                    line.Captions.Remove(position);
            if (line.Line == null && line.Captions.Count == 0 && line.FrameWhenVisible < oldest)
                _lines.Remove(key);
        }
    }

    private void UpdateColor()
    {
        (_color, _tones) = (Styles.Instance.ColorByKey("gridColor"), SkyObjectCaption.Tones);
        foreach (var line in _activeLines)
            line.Line?.Material?.Set(_lineColorId, _color);
        foreach (var caption in _activeCaptions)
            Paint(caption);
    }

    /// <summary>
    /// Takes alpha and IsBelow from the caption, so call it after either has changed. The fade
    /// multiplies the colour's own alpha: 0.8 at half fade gives 0.4.
    /// </summary>
    private void Paint(GridCaption caption)
    {
        if (caption.Text is not { } text)
            return;
        var color = SkyObjectCaption.Toned(_color, caption.IsBelow);
        text.Color = color with { A = color.A * caption.Alpha };
        text.Material?.Keyword("OUTLINE", _reality?.Opened ?? false);
    }

    private void UpdateFontSize()
    {
        foreach (var caption in _activeCaptions)
            caption.Text?.SceneObject.Get<UsualText>()?.UpdateFontSize();
    }

    private void OnRealityChanged(bool opened) => UpdateColor();

    /// <summary>
    /// Does not wait for the next frame: captions are made all at once and fades end, so the
    /// picture is complete when this returns.
    /// </summary>
    private void OnEffectsChanged()
    {
        if (_settings!.TemporarilyDisableEffects.Value)
            UpdateVisibility(true);
    }
}
