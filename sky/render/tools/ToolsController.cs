/*
 * Turns the settings into the state of the Telrad, the ruler and the crosshairs. OnUpdate passes
 * the wishes on in each frame, and the tools do their own fading; OnLateUpdate then writes the
 * crosshairs' text, follows the tone of the sky and lays the texts out. OnStart must have fetched
 * the settings before any of this works, so the frame methods and the screenshot handler return
 * while they are null. A screenshot takes a path of its own, through an event of the capture
 * manager.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Shows the observing tool and the crosshairs that the settings ask for.</summary>
public sealed class ToolsController : Control
{
    private ISkySettings? _settings;
    private ICaptureScreenshotManager? _captureScreenshotManager;
    private bool _toolsDisabled;
    /// <summary>
    /// The tone at the last colouring; comparing with it spares a walk through all children in
    /// every frame.
    /// </summary>
    private (((float, float), (float, float)), bool) _tone;

    public Telrad Telrad { get; set; } = null!;
    public Ruler Ruler { get; set; } = null!;
    public Crosshairs Crosshairs { get; set; } = null!;

    protected override Vector2 Surroundings => new(SkyScreen.Width, SkyScreen.Height);

    /// <summary>
    /// The ruler brings the crosshairs with it, even when the coordinates are off. Callers check
    /// the settings for null first.
    /// </summary>
    private bool IsWanted => _settings!.CenterCoordinates.Value != CenterCoordinatesType.Off || _settings.SelectedTool.Value == SelectedToolType.Ruler;

    /// <summary>Adds where the tools write something: the middle of each text, from that of the screen, and half its size, in pixels.</summary>
    public void FindTexts(List<(Vector2 Middle, Vector2 Half)> found)
    {
        if (Crosshairs.IsRunning)
            Add(Crosshairs.Coordinates);
        for (var i = 0; Ruler.IsRunning && i < Ruler.Radiuses.Count; i++)
            Add(Ruler.Radiuses[i]);

        void Add(SpriteText text)
        {
            // On a screen of 1000 by 800, a text of 80 by 20 with its middle at (600, 500) is
            // added as (100, 100) and (40, 10).
            if (text.SceneObject.Active)
                found.Add((text.ScreenMiddle - (new Vector2(Screen.Width, Screen.Height) / 2), text.Size(inPoints: false) / 2));
        }
    }

    /// <summary>Brings the tools to their final state at once; after the picture was taken, upright again.</summary>
    public void OnPreparingScreenshot(bool afterCapture)
    {
        if (_settings == null)
            return;
        Ruler.UpdateAll();
        Crosshairs.UpdateSize();
        Crosshairs.UpdateRotation(!afterCapture);
        // Only size and rotation are put back after the capture; OnUpdate goes on deciding what is
        // shown.
        if (afterCapture)
            return;
        Telrad.Enable(_settings.SelectedTool.Value == SelectedToolType.Telrad, true);
        Ruler.Enable(_settings.SelectedTool.Value == SelectedToolType.Ruler, true);
        Crosshairs.Enable(IsWanted, true);
    }

    protected override void OnStart()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        Styles.Instance.OnModeChanged += UpdateStyle;
        Accessibility.PreferredContentSizeChanged += UpdateStyle;
        UpdateStyle();
    }

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= UpdateStyle;
        Accessibility.PreferredContentSizeChanged -= UpdateStyle;
        if (_captureScreenshotManager != null)
            _captureScreenshotManager.PrepareSkyCapturing -= OnPreparingScreenshot;
        base.OnDestroy();
    }

    // The tools fade after this, in the same frame.
    protected override void OnUpdate()
    {
        if (_settings == null)
            return;
        // The forced call is made once, when the setting changes. While the tools stay hidden, the
        // return below keeps the usual calls from enabling them again.
        if (_settings.ToolsHidden != _toolsDisabled)
        {
            _toolsDisabled = _settings.ToolsHidden;
            if (_toolsDisabled)
            {
                Telrad.Enable(false, true);
                Ruler.Enable(false, true);
                Crosshairs.Enable(false, true);
            }
        }
        if (_toolsDisabled)
            return;

        // It may come later than the sky.
        if (_captureScreenshotManager == null && ServiceInitializer.Instance<ICaptureScreenshotManager>() is { } manager)
        {
            _captureScreenshotManager = manager;
            manager.PrepareSkyCapturing += OnPreparingScreenshot;
        }
        Telrad.Enable(_settings.SelectedTool.Value == SelectedToolType.Telrad, false);
        Ruler.Enable(_settings.SelectedTool.Value == SelectedToolType.Ruler, false);
        Crosshairs.Enable(IsWanted, false);
        // Coordinates win over the ruler: with both chosen the large crosshairs appear, and the
        // small ones only with the ruler alone.
        Crosshairs.Init(!IsWanted ? CrosshairsType.None
            : _settings.CenterCoordinates.Value != CenterCoordinatesType.Off ? CrosshairsType.Coordinates : CrosshairsType.WithoutCoordinates);
    }

    protected override void OnLateUpdate()
    {
        if (_settings == null)
            return;
        this.FollowSkyScale();
        // Index 2 is the largest ring of each tool; the ruler's radius is doubled to give a
        // diameter like the Telrad's.
        if (Crosshairs.IsRunning)
            Crosshairs.SetText(_settings.CenterCoordinates.Value, _settings.SelectedTool.Value, Telrad.Diameter(2), 2 * (float)Ruler.Radius(2));
        if (!Crosshairs.IsRunning && !Ruler.IsRunning)
            return;
        if (_tone != ToolTone.Now)
            UpdateColor();
        Layout(null);
    }

    private void UpdateStyle()
    {
        // The Telrad is not a child of this object, so the recursive colouring does not reach it.
        Telrad.UpdateColor();
        UpdateColor();
        UIUtils.ChangeFontRecursively(SceneObject, Styles.Instance.FontSizeByKey);
        Layout(null);
    }

    private void UpdateColor()
    {
        // Stored first, so that the next late update finds no difference and does not colour
        // again.
        _tone = ToolTone.Now;
        Ruler.UpdateColor();
        UIUtils.ColorizeRecursively(SceneObject, ToolTone.ByKey);
    }
}
