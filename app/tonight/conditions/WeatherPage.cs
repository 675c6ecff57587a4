/*
 * Lists hours of weather, one WeatherConditionItem for each. SetConditions swaps the hours and
 * resets the content, and the items are then filled from _hours by index. Their width follows from
 * that of the list, which OnLayout watches. Rewind only leaves a flag, which the next layout turns
 * into a jump to the first hour.
 */
using Ostrel.NoctovaPro.ObservingCondition;

namespace Ostrel.NoctovaPro;

/// <summary>The hours of a day and its night, side by side.</summary>
public sealed class WeatherPage : ListControl
{
    /// <summary>
    /// In a width of 360, 5.625 items of 64 would fit; 5.5 are shown, each 65 wide.
    /// </summary>
    private const float LeastWidth = 64;

    private IReadOnlyList<(string Hour, bool IsDay, IWeatherCondition? Weather)> _hours = [];
    /// <summary>
    /// Zero until the first layout; GetItemSpace then answers with LeastWidth.
    /// </summary>
    private float _width;
    private bool _resetContent;

    public Template? ItemTemplate { get; set; }

    public void SetConditions(IReadOnlyList<(string Hour, bool IsDay, IWeatherCondition? Weather)> hours)
    {
        _hours = hours;
        ResetContent();
    }

    /// <summary>Back to the first hour.</summary>
    public void Rewind() => _resetContent = true;

    public override int ItemCount(int section) => _hours.Count;

    // Half an hour more than fits tells that it goes on.
    public override float GetItemSpace(int section, int index) =>
        _width <= 0 ? LeastWidth : MathF.Floor(_width / (Math.Max(1, MathF.Floor((_width / LeastWidth) - 0.5f)) + 0.5f));

    public override Control? CreateItem(int section, int index)
    {
        if (ItemTemplate?.Create(SceneObject).Get<WeatherConditionItem>() is not { } item)
            return null;
        item.Show(_hours[index].Hour, _hours[index].IsDay, _hours[index].Weather);
        UIUtils.ChangeStyleRecursively(item.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return item;
    }

    public override void OnLayout()
    {
        // The items' widths are derived from _width, so a new one makes the present content
        // outdated.
        if (_width != Size(true).X)
        {
            _width = Size(true).X;
            ResetContent();
        }

        base.OnLayout();
        if (!_resetContent)
            return;
        _resetContent = false;
        ScrollToItem(0, 0, animated: false);
    }
}
