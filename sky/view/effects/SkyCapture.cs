using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Takes the sky as the user sees it, without the interface, into pictures of the sky's own size.</summary>
/// <remarks>Targets go back to the pool by whoever gets them; textures belong to the caller.</remarks>
public sealed partial class SkyCapture : Component
{
    private const string PictureName = "sky_capture";

    private Effects? _effects;
    private IRealityPlane? _realityPlane;
    private Material? _tinted;

    /// <summary>In the order in which they draw. Both set in the scene.</summary>
    public IReadOnlyList<Camera> SkyCameras { get; set; } = [];
    public CameraEffects CameraEffects { get; set; } = null!;

    /// <summary>Something opaque stands before all of the sky: it isn't drawn. Pictures of it can still be taken.</summary>
    public bool IsCovered
    {
        get;
        set
        {
            field = value;
            (SkyCoreBase.Viewer as SkyViewer)?.IsCovered = value;

            // While effects run, their camera draws for the others.
            var effects = CameraEffects.IsRunning;
            if (CameraEffects.SceneObject.Get<Camera>() is { } camera)
                camera.Enabled = !value;
            foreach (var sky in SkyCameras)
                sky.Enabled = !value && !effects;
        }
    }

    protected override void OnDestroy() => _tinted?.Dispose();

    private IRealityPlane? RealityPlane => _realityPlane ??= ServiceInitializer.Instance<IRealityPlane>();

    /// <summary>The sky, the same without the user's mask, and the camera's picture alone.</summary>
    /// <param name="captureAR">Take the camera's picture, if there is a live one.</param>
    /// <param name="customARTexture">Stands behind the sky in place of the live one, and is given back as it is.</param>
    public (Texture? Sky, Texture? WithoutMask, Texture? Reality) Capture(bool captureWithoutMask, bool captureAR, Texture? customARTexture)
    {
        // Plain data have no holes, so the targets are read as they are: each pass more would hold up the frame.
        var (sky, withoutMask) = DrawSky(captureWithoutMask, false, customARTexture);
        var reality = captureAR && customARTexture == null && RealityPlane is { Opened: true } ? DrawSky(false, true, null).Sky : null;
        return (ConvertTexture(sky, false), ConvertTexture(withoutMask, false), customARTexture ?? ConvertTexture(reality, true));
    }

    public RenderTarget? CaptureSky() => CaptureSky(false, false, null).Sky;

    /// <param name="realityOnly">The picture of the camera, without the sky before it.</param>
    public (RenderTarget? Sky, RenderTarget? WithoutMask) CaptureSky(bool captureWithoutMask, bool realityOnly, Texture? customARTexture)
    {
        if ((_effects ??= ServiceInitializer.Instance<Effects>()) is not { } effects)
            return default;
        var (sky, withoutMask) = DrawSky(captureWithoutMask, realityOnly, customARTexture);
        return (Opaque(sky), Opaque(withoutMask));

        RenderTarget? Opaque(RenderTarget? picture)
        {
            var opaque = effects.OneAlpha(picture, isTempResult: true, null);
            picture?.Return();
            return opaque;
        }
    }

    private (RenderTarget? Sky, RenderTarget? WithoutMask) DrawSky(bool captureWithoutMask, bool realityOnly, Texture? customARTexture)
    {
        if (SkyCameras.Count == 0)
            return default;
        var drawn = RenderTarget.Take(SkyScreen.Width, SkyScreen.Height);
        var withoutMask = captureWithoutMask ? RenderTarget.Take(SkyScreen.Width, SkyScreen.Height) : null;
        var clear = SkyCameras[0].Clear;
        var behind = Tinted(customARTexture);
        if (behind != null)
            SkyCameras[0].Clear = Clear.Depth;
        if (realityOnly && RealityPlane is RealityPlane { Opened: true } plane)
        {
            plane.Draw(drawn);
        }
        else if (CameraEffects.IsRunning && !realityOnly)
        {
            CameraEffects.Take(drawn, withoutMask, behind);
        }
        else
        {
            Draw(drawn, realityOnly, behind);
            if (withoutMask != null)
                Draw(withoutMask, realityOnly, behind);
        }

        SkyCameras[0].Clear = clear;
        behind?.Return();
        return (drawn, withoutMask);
    }

    /// <summary>Gives the target back.</summary>
    public static Texture? ConvertTexture(RenderTarget? target, bool isAr)
    {
        if (target == null)
            return null;
        var picture = target.Read(PixelFormat.Rgb8);
        picture.Name = isAr ? PictureName + "_ar" : PictureName;
        target.Return();
        return picture;
    }

    /// <summary>A given picture stands behind the sky in the colours that a live one would have: red at night.</summary>
    private RenderTarget? Tinted(Texture? picture)
    {
        if (picture == null)
            return null;
        var target = RenderTarget.Take(picture.Width, picture.Height, 0);
        Gpu.Push(target);
        Gpu.Clear(new Color(0, 0, 0));
        Gpu.Pop();
        _tinted ??= new Material(Shader.Find("sprite"));
        _tinted.Set("_Color", VisualState.GetColorByKey?.Invoke("PictureColor", null) ?? new Color(1, 1, 1));
        Gpu.Copy(picture, target, _tinted);
        return target;
    }

    private void Draw(RenderTarget target, bool realityOnly, Texture? behind)
    {
        if (behind != null)
            Gpu.Copy(behind, target);
        if (behind == null && RealityPlane is { Opened: true } reality)
            foreach (var camera in reality.Cameras)
                if (camera.IsRunning)
                    DrawInto(camera, target);
        if (realityOnly)
            return;

        // A covered sky rests, but can be taken.
        foreach (var camera in SkyCameras)
            DrawInto(camera, target);
    }

    private static void DrawInto(Camera camera, RenderTarget target)
    {
        var before = camera.Target;
        camera.Target = target;
        camera.Render();
        camera.Target = before;
    }
}
