using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Orvid;

// The picture lies on a rectangle of its own layer, one unit for a pixel, and covers the screen.
public sealed partial class RealityPlane
{
    private const float DefaultFieldOfView = 60;

    private static readonly PropertyId _mainTexture = "_MainTex";
    private static readonly PropertyId _tinted = "_Color";
    private static readonly Color _plain = new(1, 1, 1);

    private readonly Mesh _mesh = new() { Name = "live picture", NeverCull = true };
    private Camera _realityCamera = null!;
    private MeshRenderer _renderer = null!;
    private (int Width, int Height) _drawnSize;

    /// <summary>What the sky spans along the screen's longer side to fit the picture. Degrees.</summary>
    public float FieldOfView => _wct is { } feed ? Cover(feed).FieldOfView(CameraFieldOfView, feed.RequestedResolution.Width) : DefaultFieldOfView;

    // Along the width of the camera's picture.
    private float CameraFieldOfView => _deviceCamera?.FieldOfView(_deviceName ?? "") is > 0 and < 180 and var known ? known : DefaultFieldOfView;

    /// <summary>The hand has fitted the sky to the picture: the next time it begins so.</summary>
    /// <param name="fieldOfView">Degrees along the screen's longer side.</param>
    public void KeepFieldOfView(float fieldOfView)
    {
        if (_wct is { } feed)
            _deviceCamera?.KeepFieldOfView(_deviceName ?? "", Cover(feed).CameraFieldOfView(fieldOfView, feed.RequestedResolution.Width));
    }

    // In the size that was asked for, which is known before the first picture.
    private static CoveringPicture Cover(ICameraFeed feed)
    {
        var (width, height) = feed.RequestedResolution;
        return IsUpright(feed) ? new(height, width, SkyScreen.Width, SkyScreen.Height) : new(width, height, SkyScreen.Width, SkyScreen.Height);
    }

    private static bool IsUpright(ICameraFeed feed) => feed.VideoRotationAngle % 180 != 0;

    private void BuildScreen()
    {
        var layer = Layer.Named(RealityLayerName);
        SceneObject.SetLayer(layer);
        _mesh.SetUv0([new(0, 0), new(0, 1), new(1, 0), new(1, 1)]);
        _mesh.SetColors([_plain, _plain, _plain, _plain]);
        _mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        _renderer = new SceneObject("Picture", SceneObject).Add<MeshRenderer>(it => (it.Mesh, it.Enabled) = (_mesh, false));
        _renderer.Material = Resources.Load<Material>("Materials/SimpleColored");
        var eye = new SceneObject("RealityCamera", SceneObject) { Active = false, LocalPosition = new(0, 0, -1) };
        _realityCamera = eye.Add<Camera>(it =>
        {
            (it.Order, it.Clear, it.Background, it.Orthographic) = (BehindTheStars, Clear.Color, new Color(0, 0, 0), true);
            it.Layers.Add(layer);
        });
        Cameras = [_realityCamera];
        Tint();
    }

    private void EndScreen() => _mesh.Dispose();

    /// <summary>None leaves it black: without a texture the rectangle would be white.</summary>
    private void ShowPicture(Texture? picture)
    {
        _renderer.Enabled = picture != null;
        _renderer.Material!.Set(_mainTexture, picture);
    }

    private void Tint() => _renderer.Material!.Set(_tinted, VisualState.GetColorByKey?.Invoke("PictureColor", null) ?? _plain);

    private void UpdateSceneObjects(ICameraFeed feed)
    {
        _realityCamera.HalfHeight = SkyScreen.Height / 2f;
        ShowPicture(feed.Texture);
        if (feed.Texture is not { } picture)
            return;
        var isUpright = IsUpright(feed);
        var scale = new CoveringPicture(isUpright ? picture.Height : picture.Width, isUpright ? picture.Width : picture.Height,
            SkyScreen.Width, SkyScreen.Height).Scale;
        _renderer.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(-feed.VideoRotationAngle));
        _renderer.SceneObject.LocalScale = new(scale, feed.VideoVerticallyMirrored ? -scale : scale, 1);
        if (_drawnSize == (picture.Width, picture.Height))
            return;
        _drawnSize = (picture.Width, picture.Height);
        var (x, y) = (picture.Width / 2f, picture.Height / 2f);
        _mesh.SetPositions([new(-x, -y, 0), new(-x, y, 0), new(x, -y, 0), new(x, y, 0)]);
    }
}
