/*
 * Binds a row with a segmented slider to the float parameter called name. Fill wires up the row's
 * parts, and Update carries the controller's value to both slider and figure. A drag goes back
 * only through SetValue, so the figure changes at the next Update.
 */
namespace Ostrel.NoctovaPro;

/// <summary>Down to which magnitude the sky is shown, on a slider marked with what eye, binoculars and telescope reach.</summary>
public sealed class MagnitudeMenuItem(string? name, string? text) : MenuItem("ListItemMagnitude")
{
    private SpriteText? _value;
    private SegmentedSlider? _segmentedSlider;
    /// <summary>
    /// NaN equals nothing, so the first Update gets past the comparison whatever the value is.
    /// </summary>
    private float _shown = float.NaN;

    public override string Name => name ?? "";
    public override float Space => IsVisible ? 2 * (Controller?.DefaultItemHeight ?? 0) : 0;

    public override void Update(IMenuController controller, SceneObject parent)
    {
        var value = controller.GetValue<float>(name);
        if (value == _shown)
            return;
        _shown = value;
        _segmentedSlider?.Value = value;
        if (_value == null)
            return;
        _value.Text = FormatUtils.FormatSigned(value, digits: 1);
        // The box follows the text's width, rounded up: 41.2 becomes 42, so that the figure has
        // room.
        _value.DesignSize = _value.DesignSize with { X = MathF.Ceiling(_value.GetTextSizeSimple(_value.Text).X) };
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.Title = Localize(text);
        row.Right = _value = row.GetChildRecursively<SpriteText>("Value");
        _segmentedSlider = row.GetChildRecursively<SegmentedSlider>("MagnitudeSlider");
        // One value for each of the four marks, from left to right, so the order counts.
        _segmentedSlider?.SetVertexValues(
            [controller.GetValue<float>("EyeMinMagnitude"), controller.GetValue<float>("EyeMaxMagnitude"),
                controller.GetValue<float>("BinocularMaxMagnitude"), controller.GetValue<float>("TelescopeMaxMagnitude")]);
        _segmentedSlider?.ValueChanged = (_, value, isMoving) =>
        {
            controller.SetValue(name, value);
            // While the drag lasts the value is stored but the action waits.
            if (!isMoving)
                controller.PerformAction("SliderStopped", name);
        };
        _segmentedSlider?.MoveEnded = _ => controller.PerformAction("SliderEnded", name);
    }
}
