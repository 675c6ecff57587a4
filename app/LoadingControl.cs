using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>The program's name on black. It is there at once and fades away over the finished sky.</summary>
/// <remarks>What stands half-built below it gets no clicks and keys.</remarks>
internal sealed class LoadingControl : Component, ILoadingControl
{
    private const float FadeSeconds = 0.25f;

    // Of the fading. Its first frames are long, and in one of them all of it would be over.
    private const float LongestStep = 0.05f;
    private const int NamePoints = 40;
    private const int AboveAllCameras = 1000;

    private static readonly PropertyId _colorId = "_Color";

    private readonly Material _black = new(Shader.Find("sprite")!);
    private readonly Mesh _square = new() { Name = "loading screen" };
    private Camera _camera = null!;
    private SceneObject _sheet = null!;
    private TextMesh _name = null!;
    private bool _isRed;
    private float _opacity = 1;
    private Action? _shown;
    private Action? _hidden;

    public void Show(Action completion) => _shown = completion;
    public void Hide(Action completion) => _hidden = completion;

    /// <summary>The name alone says enough for two seconds.</summary>
    public void UpdateProgress(float progress) { }

    protected override void OnCreate()
    {
        Input.IsClosed = true;
        // The settings themselves come later, and eyes are used to the dark now.
        _isRed = PreferencesEx.GetBool(AppSettings.SettingsPrefix + nameof(ISkySettings.NightMode));
        var layer = Layer.Named("Loading");
        SceneObject.Layer = layer;
        _camera = SceneObject.Add<Camera>();
        _camera.Order = AboveAllCameras;
        _camera.Layers.Add(layer);
        _camera.Clear = Clear.None;
        _camera.Orthographic = true;

        _square.SetPositions([new(-1, -1, 0), new(-1, 1, 0), new(1, -1, 0), new(1, 1, 0)]);
        _square.SetTriangles([0, 1, 2, 2, 1, 3]);
        _sheet = new SceneObject("Sheet", SceneObject) { LocalPosition = new(0, 0, 2) };
        var sheet = _sheet.Add<MeshRenderer>();
        (sheet.Mesh, sheet.SharedMaterial) = (_square, _black);

        _name = new SceneObject("Name", SceneObject) { LocalPosition = new(0, 0, 1) }.Add<TextMesh>();
        _name.Text = ProductNameIdentifier.ProductName;
        _name.Anchor = Anchor.MiddleCenter;
        Arrange();
    }

    protected override void OnUpdate()
    {
        // Called in the frame after the first picture.
        _shown?.Invoke();
        _shown = null;
        if (_hidden is null)
            return;

        // What was done to the covered picture has come in with this frame.
        Input.IsClosed = false;
        _opacity -= Math.Min(Clock.Delta, LongestStep) / FadeSeconds;
        if (_opacity > 0)
            return;
        _hidden();
        _hidden = null;
    }

    protected override void OnLateUpdate() => Arrange();

    protected override void OnDestroy()
    {
        Input.IsClosed = false;
        _black.Dispose();
        _square.Dispose();
    }

    private void Arrange()
    {
        var opacity = Math.Max(_opacity, 0);
        _camera.HalfHeight = Screen.Height / 2f;
        _sheet.LocalScale = new Vector3(Screen.Width / 2f, Screen.Height / 2f, 1);
        _black.Set(_colorId, new Color(0, 0, 0, opacity));
        _name.Style = new TextStyle(Font.Find("main"), (int)(NamePoints * Screen.Scale));
        _name.Color = _isRed ? new Color(1, 0, 0, opacity) : new Color(1, 1, 1, opacity);
    }
}
