/*
 * Adds a sign and a row layout to the common section. The side tabs are the sole store of the
 * sign, so value and switcher are both derived from the chosen tab.
 */
namespace Ostrel;

/// <summary>Degrees, minutes and seconds, and tabs for the half of the globe; the first tab counts as positive. A height has neither.</summary>
public sealed class CoordinateSectionDMS : CoordinateSection
{
    private const string First = "0";

    public AnimatedTabControl? SideTabs { get; set; }

    public override Action? SwitcherChanged
    {
        get;
        set
        {
            field = value;
            SideTabs?.OnElementSelected = (_, _) => value?.Invoke();
        }
    }

    public override double SectionValue => Switcher == 0 ? base.SectionValue : -base.SectionValue;

    public override void Init(IReadOnlyList<string> tags) => SideTabs?.Init(tags);
    /// <summary>
    /// Without tabs this is 0, so a height keeps the sign that was typed.
    /// </summary>
    public override int Switcher => SideTabs == null || SideTabs.Selected == First ? 0 : 1;
    public override void SetSwitcher(int position) => SideTabs?.SelectElement(position == 0 ? First : "1", false);

    public override void SetActiveSection(bool isActive)
    {
        base.SetActiveSection(isActive);
        // The tabs stand beside this section, not within it, and need a call of their own.
        SideTabs?.SetActive(isActive);
    }

    public override void LayoutFields(float fieldsWidth, float fieldSpace, string fontSizeKey)
    {
        base.LayoutFields(fieldsWidth, fieldSpace, fontSizeKey);
        // A lone field is stretched by its anchors and must not get a fixed width.
        if (Fields.Length < 2)
            return;
        // With fields of 96 and a space of 8, the left edges are 0, 104 and 208.
        var left = 0f;
        foreach (var field in Fields)
        {
            field.DesignSize = field.DesignSize with { X = fieldsWidth };
            field.BorderMin = field.BorderMin with { X = left };
            left += fieldsWidth + fieldSpace;
        }
    }
}
