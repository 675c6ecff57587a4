using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Draws the solar system into one picture as large as the window, as long as somebody shows it, and hands on the touches.</summary>
/// <remarks>All who show it see the same view. Set <see cref="TimeData"/> before the first of them comes: it fixes the direction of view.</remarks>
public sealed class SpaceCaptureManager : Component
{
    private const int DepthBits = 24;

    // Its parts come to life in the first ones, and draw all of it in the last.
    private const int FramesOfRehearsal = 4;

    private readonly HashSet<ISpaceCaptureListener> _listeners = [];
    private SpaceContainer? _container;
    private RenderTarget? _renderTexture;
    private ITimeData? _timeData;

    // How the user has turned the view of a body: whoever shows it again goes on there.
    private (SolarObject? Body, double Tan, QuaternionD Rotation)? _left;

    /// <summary>What the scene is made from; the program's own unless another is set.</summary>
    public Template? ContainerTemplate { get; set; }

    /// <summary>The clock that the scene follows.</summary>
    public ITimeData? TimeData
    {
        get => _timeData;
        set
        {
            _timeData = value;
            if (_container != null && value != null)
                _container.TimeData = value;
        }
    }

    /// <summary>Whether the picture shows the whole scene: the first frame of a new one is only half of it.</summary>
    public bool IsComplete => _container?.IsComplete ?? false;

    /// <summary>Whether nothing is still fading in.</summary>
    public bool IsSettled => _container?.IsSettled ?? false;

    public double UserTan
    {
        get => _container?.Viewer.UserTan ?? 0;
        set
        {
            if (_container != null)
                _container.Viewer.UserTan = value;
        }
    }

    public QuaternionD UserRotation
    {
        get => _container?.Viewer.UserRotation ?? QuaternionD.Identity;
        set
        {
            if (_container != null)
                _container.Viewer.UserRotation = value;
        }
    }

    /// <summary>From now on the listener shows the picture, in which this body is the chosen one.</summary>
    /// <returns>The picture; it stays the manager's.</returns>
    public RenderTarget? AddViewer(ISpaceCaptureListener listener, SolarObject? solarObject)
    {
        var isNew = _container == null;
        if (_renderTexture == null)
        {
            ContainerTemplate ??= Resources.Load<Template>(SpaceScene.Container);
            _container = ContainerTemplate?.Create(SceneObject).Get<SpaceContainer>();
            if (_container == null)
                return null;
            if (_timeData != null)
                _container.TimeData = _timeData;
            CreateTexture();
        }
        _container!.SolarObject = solarObject;
        if (isNew && _left is var (body, tan, rotation) && body == solarObject)
            (UserTan, UserRotation) = (tan, rotation);
        _listeners.Add(listener);
        return _renderTexture;
    }

    public void RemoveViewer(ISpaceCaptureListener listener)
    {
        if (_container == null)
            return;
        listener.TextureChanged(null);
        _listeners.Remove(listener);
        _container.Viewer.StopAnimation();
        if (_listeners.Count > 0)
            return;
        _left = (_container.SolarObject, UserTan, UserRotation);
        _container.ObserverCamera.Target = null;
        _container.SceneObject.Destroy();
        _renderTexture?.Return();
        (_container, _renderTexture) = (null, null);
    }

    /// <summary>Lets the scene live for a few frames where nobody sees it: the first that is shown then finds all code and shaders ready.</summary>
    public IEnumerable<object?> Rehearse(ITimeData time, SolarObject body)
    {
        if (_container != null)
            yield break;
        var (nobody, left) = (new Nobody(), _left);
        TimeData = time;
        AddViewer(nobody, body);
        for (var i = 0; i < FramesOfRehearsal; i++)
            yield return null;
        RemoveViewer(nobody);
        if (_container == null)
            _left = left;
    }

    /// <summary>A square picture of the view, turned and zoomed as it is; null while nobody shows it. The caller returns it.</summary>
    /// <param name="side">Pixels.</param>
    /// <param name="points">Names and lines are as large as in a window of this width.</param>
    public RenderTarget? TakePicture(int side, int points)
    {
        if (_container is not { Viewer: var viewer, SolarScript.Captions: var names })
            return null;
        var picture = RenderTarget.Take(side, side, DepthBits);
        var pixels = (int)(points * Utils.PixelScale(0));
        using (SkyScreen.Use(pixels, pixels))
            viewer.Draw(picture, names.KeepInside);
        viewer.UpdateBaseView();
        return picture;
    }

    public void TouchBegin(Vector2 pos) => _container?.Viewer.TouchBegin(pos);
    public void TouchEnd() => _container?.Viewer.TouchEnd();
    public void TouchMove(Vector2 pos, Vector2 deltaPos) => _container?.Viewer.TouchMove(pos, deltaPos);
    public void TouchSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => _container?.Viewer.TouchSlide(pos, deltaPos);
    public void TouchMove2(Vector2[] pos, Vector2[] deltaPos) => _container?.Viewer.TouchMove2(pos, deltaPos);
    public void TouchWheel(float wheel) => _container?.Viewer.TouchWheel(wheel);

    protected override void OnCreate() => Screen.Changed += Renew;

    protected override void OnDestroy()
    {
        Screen.Changed -= Renew;
        _renderTexture?.Return();
        _renderTexture = null;
    }

    private void CreateTexture()
    {
        _renderTexture = RenderTarget.Take(Math.Max(1, Screen.Width), Math.Max(1, Screen.Height), DepthBits);
        _renderTexture.Name = "space";
        _container!.ObserverCamera.Target = _renderTexture;
    }

    private void Renew()
    {
        if (_renderTexture is not { } old)
            return;
        CreateTexture();
        _container!.Viewer.UpdateBaseView();
        foreach (var listener in _listeners)
            listener.TextureChanged(_renderTexture);
        old.Return();
    }

    private sealed class Nobody : ISpaceCaptureListener
    {
        public void TextureChanged(RenderTarget? texture) { }
    }
}
