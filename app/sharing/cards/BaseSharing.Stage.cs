namespace Ostrel.NoctovaPro;

// A card lives in the interface, where lists and graphs make new parts at any layout. None of them may be seen there, or touched.
public abstract partial class BaseSharing
{
    /// <summary>No camera draws it but that of the pictures.</summary>
    public static readonly Layer OwnLayer = Layer.Named("Sharing");

    private readonly List<ScreenBlock> _blocks = [];
    private readonly List<SpriteText> _texts = [];
    private readonly List<Control> _parts = [];
    private readonly List<ClippingPanel> _panels = [];

    public override void Layout(Control? parent)
    {
        SetScales();
        base.Layout(parent);
        KeepOffScreen();
    }

    private void SetScales()
    {
        ForcedScaleRecursive = 1;
        _blocks.Clear();
        SceneObject.All(_blocks);
        foreach (var block in _blocks)
        {
            block.SceneObject.Get<Control>()?.ForcedScaleRecursive = ScreenBlock.Scale;
            _texts.Clear();
            block.SceneObject.All(_texts);
            foreach (var text in _texts)
                if (text.BaseCharacterSize < ScreenBlock.SmallestText)
                    text.BaseCharacterSize = ScreenBlock.SmallestText;
        }
    }

    private void KeepOffScreen()
    {
        _panels.Clear();
        SceneObject.All(_panels);
        foreach (var panel in _panels)
        {
            // Its rows stand where all of the card does: a camera of its own would cut them at the window's edge.
            panel.LayerName = OwnLayer.Name;
            panel.ClippingCamera?.Enabled = false;
        }

        _parts.Clear();
        SceneObject.All(_parts);
        foreach (var part in _parts)
            part.MouseControl = false;
        SceneObject.SetLayer(OwnLayer);
    }
}
