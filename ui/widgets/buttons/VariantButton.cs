using System.Numerics;

namespace Ostrel;

/// <summary>Shows one of several faces; a tap goes on to the next one. What a face stands for is up to the owner.</summary>
/// <remarks>The name of a face's object is the name of its variant.</remarks>
public class VariantButton : Button
{
    private int _iSelected;

    public delegate void VariantButtonClickedDelegate(VariantButton button, string variant);

    public VariantButtonClickedDelegate? VariantButtonClicked { get; set; }
    public Control[] Variants { get; set; } = [];

    /// <summary>Shows the face of this name, and none when there is no such face.</summary>
    public void Highlight(string variant)
    {
        for (var i = 0; i < Variants.Length; i++)
        {
            var isShown = Variants[i].SceneObject.Name == variant;
            Variants[i].SetActive(isShown);
            if (isShown)
                _iSelected = i;
        }
    }

    public override void OnClick(Vector2 pos)
    {
        base.OnClick(pos);
        if (Variants.Length == 0)
            return;
        var variant = Variants[(_iSelected + 1) % Variants.Length].SceneObject.Name;
        Highlight(variant);
        VariantButtonClicked?.Invoke(this, variant);
    }
}
