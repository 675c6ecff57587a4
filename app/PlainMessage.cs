namespace Ostrel.NoctovaPro;

/// <summary>Stands in place of a sky that can't be shown, and says what to do. It needs neither a catalogue nor the interface.</summary>
internal sealed class PlainMessage : Component
{
    private const int AboveTheLoadingScreen = 1001;
    private const int TextPoints = 16;

    private Camera _camera = null!;
    private TextMesh _text = null!;

    /// <summary>By its key. To be set before it comes alive.</summary>
    public string Text { get; set; } = "";

    protected override void OnCreate()
    {
        var layer = Layer.Named("Message");
        SceneObject.Layer = layer;
        _camera = SceneObject.Add<Camera>();
        _camera.Order = AboveTheLoadingScreen;
        _camera.Layers.Add(layer);
        _camera.Background = new Color(0, 0, 0);
        _camera.Orthographic = true;
        _text = new SceneObject("Text", SceneObject) { LocalPosition = new(0, 0, 1) }.Add<TextMesh>();
        _text.Text = Localization.Localize(Text);
        _text.Anchor = Anchor.MiddleCenter;
        _text.Color = new Color(1, 1, 1);
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        _camera.HalfHeight = Screen.Height / 2f;
        _text.Style = new TextStyle(Font.Find("main"), (int)(TextPoints * Screen.Scale), Align: TextAlign.Center);
    }
}
