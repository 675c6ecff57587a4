/*
 * Ties the first RangeSlider in the row to a setting that holds a FloatRange. Update takes the
 * controller's value to the slider, and the slider's changes go back through SetValue.
 */
namespace Ostrel;

/// <summary>A setting with a lower and an upper end.</summary>
public sealed class RangeSliderMenuItem(string? name, string? templateName) : MenuItem(templateName ?? "ListItem" + name)
{
    private RangeSlider? _slider;

    public override string Name => name ?? "";
    public override float Space => OwnHeight();

    public override void Update(IMenuController controller, SceneObject parent) => _slider?.Progress = controller.GetValue<FloatRange>(name);

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        _slider = Utils.GetComponentsRecursively<RangeSlider>(row.SceneObject).FirstOrDefault();
        _slider?.OnChanged += (_, progress, isMoving) =>
        {
            controller.SetValue(name, progress);
            // The value is stored at each change, but this action follows only one that is
            // reported as no longer moving.
            if (!isMoving)
                controller.PerformAction("RangeSliderStopped", name);
        };
        _slider?.OnSlideEnd = _ => controller.PerformAction("RangeSliderEnded", name);
    }
}
