namespace Ostrel.NoctovaPro;

/// <summary>Shows on a small picture what the switches for constellations do.</summary>
public sealed class ConstellationPreviewMenuItem() : MenuItem("ListItemConstellationPreview")
{
    // Each layer with the setting that shows it.
    private static readonly (string Child, string Parameter)[] Layers =
        [("Image", "ConstellationImage"), ("Lines", "ConstellationGraph"),
            ("Contour", "ConstellationBoundary"), ("MagnifyStars", "MagnifyStarsWhenConstellationSelected")];

    private readonly Control?[] _layers = new Control?[Layers.Length];

    public override string Name => "ConstellationPreview";
    public override float Space => IsVisible ? InitialHeight(_control) : 0;

    public override void Update(IMenuController controller, SceneObject parent)
    {
        for (var i = 0; i < Layers.Length; i++)
            _layers[i]?.SceneObject.Active = controller.GetValue<bool>(Layers[i].Parameter);
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        for (var i = 0; i < Layers.Length; i++)
            _layers[i] = row.GetChildRecursively<Control>(Layers[i].Child);
    }
}
