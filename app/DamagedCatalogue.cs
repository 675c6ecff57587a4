/*
 * Shows one localized message in the middle of a black picture, drawn by a camera of its own.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Stands in place of a sky that has no catalogue, and says how to get one.</summary>
internal sealed class DamagedCatalogue : Component
{
    /// <summary>
    /// One more than the 1000 of LoadingControl's camera, so that a loading screen still standing
    /// can't hide the message.
    /// </summary>
    private const int AboveTheLoadingScreen = 1001;
    private const int TextPoints = 16;

    private Camera _camera = null!;
    private TextMesh _text = null!;

    protected override void OnCreate()
    {
        var layer = Layer.Named("Damage");
        SceneObject.Layer = layer;
        _camera = SceneObject.Add<Camera>();
        _camera.Order = AboveTheLoadingScreen;
        _camera.Layers.Add(layer);
        _camera.Background = new Color(0, 0, 0);
        _camera.Orthographic = true;
        _text = new SceneObject("Text", SceneObject) { LocalPosition = new(0, 0, 1) }.Add<TextMesh>();
        _text.Text = Localization.Localize("CATALOGUE_DAMAGED");
        _text.Anchor = Anchor.MiddleCenter;
        _text.Color = new Color(1, 1, 1);
        OnLateUpdate();
    }

    protected override void OnLateUpdate()
    {
        // Half the height in pixels makes one unit one pixel. Read anew each time, as window and
        // scale can change: a scale of 2 gives text of 32.
        _camera.HalfHeight = Screen.Height / 2f;
        _text.Style = new TextStyle(Font.Find("main"), (int)(TextPoints * Screen.Scale), Align: TextAlign.Center);
    }
}
