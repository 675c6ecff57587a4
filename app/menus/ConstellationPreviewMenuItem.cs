/*
 * Mirrors the constellation settings on the layers of a picture. Fill finds the layers by name in
 * the row, and Update sets each one active or inactive by its setting. Both go by _layerNames, so
 * index i means the same layer in the table and in _layers.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Shows on a small picture what the switches for constellations do.</summary>
public sealed class ConstellationPreviewMenuItem() : MenuItem("ListItemConstellationPreview")
{
    // Each layer with the setting that shows it.
    private static readonly (string Child, string Parameter)[] _layerNames =
        [("Image", "ConstellationImage"), ("Lines", "ConstellationGraph"),
            ("Contour", "ConstellationBoundary"), ("MagnifyStars", "MagnifyStarsWhenConstellationSelected")];

    /// <summary>
    /// Entries are null until Fill has run, and Update passes over a null one.
    /// </summary>
    private readonly Control?[] _layers = new Control?[_layerNames.Length];

    public override string Name => "ConstellationPreview";
    public override float Space => IsVisible ? InitialHeight(Row) : 0;

    public override void Update(IMenuController controller, SceneObject parent)
    {
        for (var i = 0; i < _layerNames.Length; i++)
            _layers[i]?.SceneObject.Active = controller.GetValue<bool>(_layerNames[i].Parameter);
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        for (var i = 0; i < _layerNames.Length; i++)
            _layers[i] = row.GetChildRecursively<Control>(_layerNames[i].Child);
    }
}
