using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>Draws the sky with all that plain cameras can't do: bloom, the cut at the horizon, the user's mask, a frozen picture.</summary>
/// <remarks>While its object is active, it draws the sky cameras itself and they rest.</remarks>
public sealed partial class CameraEffects : Component
{
    private const float BloomIntensity = 0.75f;
    private const float NeedsWideRange = 0.4f;

    // From one frame to the next: pixels, and days of the sky's clock.
    private const float Still = 0.2f;
    private const double Moment = 0.25 / SecondsPerDay;

    private static readonly PropertyId _toneMappingId = "_ToneMapping", _toneCurveId = "_ToneCurve", _bloomId = "_Bloom";

    private ISkySettings? _settings;
    private ISkyCurveSettings? _curveSettings;
    private ISkyCurveManager? _curves;
    private IRealityPlaneState? _reality;
    private ITimeData? _timeData;
    private Material? _opaque;
    private RenderTarget? _frozen;
    private (Matrix4 View, Matrix4 Projection, double Jd, float Strength, bool IsRed) _latest;

    /// <summary>The sky cameras in the order in which they draw; the last one has the names.</summary>
    public IReadOnlyList<Camera> Cameras { get; set; } = [];
    public Camera? HorizonMaskCamera { get; set; }

    /// <summary>All that lies below the horizon, for the mask.</summary>
    public SceneObject? Horizon { get; set; }
    public Bloom BloomEffect { get; set; } = null!;
    public ToneMapping ToneMappingEffect { get; set; } = null!;
    public SkyMask SkyMask { get; set; } = null!;

    public bool BloomAndToneMappingAreNeeded { get; set; }
    public bool ClipHorizonIsNeeded { get; set; }
    public bool CustomMaskIsNeeded { get; set; }

    /// <summary>The screen keeps one picture while the sky goes on.</summary>
    public bool FreezeNeeded { get; set; }
    public bool AnyEffectIsNeeded => BloomAndToneMappingAreNeeded || ClipHorizonIsNeeded || CustomMaskIsNeeded || FreezeNeeded;

    /// <summary>How far the light of the air has faded with the zoom: 1 at its full strength.</summary>
    private float BrightnessScale => (_atmosphere ??= SceneObject.FindAny<StAtmosphere>())?.BrightnessScale ?? 1;
    private StAtmosphere? _atmosphere;

    /// <summary>Without a wide range there is no light beyond white, and white stays white: else the Sun would turn grey.</summary>
    private float ToneStrength => Math.Max(1 - MathF.Pow(BrightnessScale / NeedsWideRange, 2), 0);

    public void UpdateNeededEffects()
    {
        _settings ??= ServiceInitializer.Instance<ISkySettings>();
        _curveSettings ??= ServiceInitializer.Instance<ISkyCurveSettings>();
        _curves ??= ServiceInitializer.Instance<ISkyCurveManager>();
        _reality ??= ServiceInitializer.Instance<IRealityPlaneState>();
        var isFast = VisualState.SupportSunEffect?.Invoke();
        var areWanted = isFast != null && _settings?.PostEffects.Value == true && BrightnessScale < 1 && _reality?.Opened != true;
        BloomAndToneMappingAreNeeded = areWanted && isFast == true;

        // A slow machine does without the glow, but what it draws has the same colours.
        Shader.Globals.Set(_toneMappingId, areWanted ? 1 - BrightnessScale : 0);
        Shader.Globals.Set(_bloomId, BloomAndToneMappingAreNeeded ? 1 - BrightnessScale : 0);
        Shader.Globals.Set(_toneCurveId, areWanted && !BloomAndToneMappingAreNeeded ? ToneStrength : 0);
        ClipHorizonIsNeeded = _curves != null && _curves.State != SkyCurveState.None && _curveSettings?.CurveUnderHorizon.Value == false;
        CustomMaskIsNeeded = _settings?.SkyMask != null;
    }

    /// <summary>Draws the sky into a picture that somebody keeps, and into a second one without the user's mask.</summary>
    /// <param name="behind">A picture to stand behind the sky; the live one when null.</param>
    public void Take(RenderTarget destination, RenderTarget? withoutMask, Texture? behind)
    {
        // The light of the frames before has marks that were hidden for this picture.
        BloomEffect.Forget();
        Render(destination, withoutMask, behind);
        BloomEffect.Forget();
    }

    /// <summary>
    /// Draws once into each kind of picture. Drivers get ready for it anew, and the first panel or the first close look at the Sun would wait for that.
    /// </summary>
    /// <returns>A frame may pass between its steps.</returns>
    public IEnumerable<object?> Rehearse()
    {
        foreach (var format in (PixelFormat[])[PixelFormat.Rgba8, PixelFormat.Half])
        {
            if (!Gpu.Supports(format))
                continue;
            var sky = RenderTarget.Take(SkyScreen.Width, SkyScreen.Height, 24, format);
            foreach (var camera in Cameras)
            {
                DrawInto(camera, sky);
                yield return null;
            }

            var finished = RenderTarget.Take(sky.Width, sky.Height);
            ToneMappingEffect.Apply(sky, finished, BloomEffect);
            BloomEffect.Forget();
            sky.Return();
            finished.Return();
            yield return null;
        }
    }

    /// <summary>Draws the sky into a target, the window when null.</summary>
    private void Render(RenderTarget? destination, RenderTarget? withoutMask, Texture? behind)
    {
        behind ??= _realityPicture;
        var (width, height) = (SkyScreen.Width, SkyScreen.Height);
        var isWide = BloomAndToneMappingAreNeeded && BrightnessScale <= NeedsWideRange && Gpu.Supports(PixelFormat.Half);
        var sky = RenderTarget.Take(width, height, 24, isWide ? PixelFormat.Half : PixelFormat.Rgba8);
        if (behind != null)
        {
            Gpu.Copy(behind, sky);
            if (destination != behind)
                Gpu.Copy(behind, destination);
            if (withoutMask != null && withoutMask != behind)
                Gpu.Copy(behind, withoutMask);
        }
        for (var i = 0; i < (BloomAndToneMappingAreNeeded ? Cameras.Count - 1 : Cameras.Count); i++)
            DrawInto(Cameras[i], sky);
        if (ClipHorizonIsNeeded || CustomMaskIsNeeded)
            Cut(sky, destination, withoutMask, behind == null);
        else
        {
            Finish(sky, destination);
            if (withoutMask != null)
                Finish(sky, withoutMask);
        }
        sky.Return();
    }

    protected override void OnCreate() => _timeData = ServiceInitializer.Instance<ITimeManager>();

    protected override void OnEnable() => Rest(true);

    protected override void OnDisable()
    {
        Rest(false);
        ReleaseReality();
        Release(ref _frozen);
    }

    protected override void OnDestroy() => _opaque?.Dispose();

    protected override void OnUpdate()
    {
        if (!BloomAndToneMappingAreNeeded)
        {
            BloomEffect.Forget();
            return;
        }

        ToneMappingEffect.Strength = ToneStrength;
        BloomEffect.Intensity = (1 - BrightnessScale) * BloomIntensity;
    }

    protected override void OnBeforeCull(Camera own)
    {
        FollowReality();
        if (!FreezeNeeded)
        {
            Release(ref _frozen);
            Render(own.Target, null, null);
            return;
        }
        if (_frozen == null || (_frozen.Width, _frozen.Height) != (SkyScreen.Width, SkyScreen.Height))
        {
            Release(ref _frozen);
            _frozen = RenderTarget.Take(SkyScreen.Width, SkyScreen.Height);
            Render(_frozen, null, null);
        }
        Gpu.Copy(_frozen, own.Target);
    }

    private static void DrawInto(Camera camera, RenderTarget? target)
    {
        var before = camera.Target;
        camera.Target = target;
        camera.Render();
        camera.Target = before;
    }

    private static void Release(ref RenderTarget? target)
    {
        target?.Return();
        target = null;
    }

    private void Rest(bool rests)
    {
        foreach (var camera in Cameras)
            camera.Enabled = !rests;
    }

    /// <summary>Copies the drawn sky, with its glow where that is wanted.</summary>
    private void Finish(RenderTarget sky, RenderTarget? destination)
    {
        if (!BloomAndToneMappingAreNeeded)
        {
            Gpu.Copy(sky, destination);
            return;
        }

        BloomEffect.IsSteady = IsSteady(Cameras[0]);

        // Names don't shine.
        ToneMappingEffect.Apply(sky, destination, BloomEffect);
        DrawInto(Cameras[^1], destination);
    }

    /// <summary>Whether everything stands nearly where it stood in the frame before, and in the same light: red light must be red at once.</summary>
    private bool IsSteady(Camera camera)
    {
        var before = _latest;
        var now = _latest = (camera.View, camera.Projection, _timeData?.Jd ?? 0, ToneMappingEffect.Strength, _settings?.NightMode.Value == true);
        var pixels = now.Projection[1, 1] * SkyScreen.Height / 2;
        var isSteady = now.Projection == before.Projection && Math.Abs(now.Jd - before.Jd) < Moment
            && (now.Strength, now.IsRed) == (before.Strength, before.IsRed);
        for (var row = 0; row < 3 && isSteady; row++)
            for (var column = 0; column < 3; column++)
                isSteady &= Math.Abs(now.View[row, column] - before.View[row, column]) * pixels < Still;
        return isSteady;
    }

    private void Cut(RenderTarget sky, RenderTarget? destination, RenderTarget? withoutMask, bool clears)
    {
        if (clears)
        {
            Clear(destination);
            if (withoutMask != null)
                Clear(withoutMask);
        }
        _opaque ??= new Material(Shader.Find("copy")) { Keywords = ["OPAQUE"] };
        var (finished, whole) = (RenderTarget.Take(sky.Width, sky.Height, 0), RenderTarget.Take(sky.Width, sky.Height, 0));
        Finish(sky, finished);
        Gpu.Copy(finished, whole, _opaque);
        finished.Return();
        var below = ClipHorizonIsNeeded ? DrawHorizonMask() : null;
        if (withoutMask != null)
        {
            SkyMask.FirstMaskTexture = below;
            if (below != null)
                SkyMask.ApplyMasks(whole, withoutMask);
            else
                Gpu.Copy(whole, withoutMask);
        }
        SkyMask.FirstMaskTexture = below ?? _settings?.SkyMask;
        SkyMask.SecondMaskTexture = below != null && CustomMaskIsNeeded ? _settings?.SkyMask : null;
        SkyMask.ApplyMasks(whole, destination);
        below?.Return();
        whole.Return();
    }

    private RenderTarget? DrawHorizonMask()
    {
        if (HorizonMaskCamera is not { } camera || Horizon == null || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator)
            return null;
        Horizon.Rotation = viewer.AstroToScene(navigator.LookRotation(_timeData?.Jd ?? 0));
        var mask = RenderTarget.Take(SkyScreen.Width / 4, SkyScreen.Height / 4);
        DrawInto(camera, mask);
        return mask;
    }

    private static void Clear(RenderTarget? target)
    {
        Gpu.Push(target);
        Gpu.Clear(new Color(0, 0, 0, 0));
        Gpu.Pop();
    }
}
