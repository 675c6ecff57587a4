/*
 * Ties the first Slider in the row to a float setting: Update reads it from the controller, and
 * the slider's changes write it back.
 */
namespace Ostrel;

/// <summary>A setting between 0 and 1.</summary>
public class SliderMenuItem(string? name, string? templateName) : MenuItem(templateName ?? "ListItem" + name)
{
    private Slider? _slider;

    public override string Name => name ?? "";

    public override void Update(IMenuController controller, SceneObject parent) => _slider?.Progress = controller.GetValue<float>(name);

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        _slider = Utils.GetComponentsRecursively<Slider>(row.SceneObject).FirstOrDefault();
        _slider?.OnChanged = (_, progress, isMoving) =>
        {
            controller.SetValue(name, (float)progress);
            // Changes during the movement only store the value; SliderStopped goes out with one
            // that is reported at rest.
            if (!isMoving)
                controller.PerformAction("SliderStopped", name);
        };
        _slider?.OnSlideEnd = _ => controller.PerformAction("SliderEnded", name);
    }
}
