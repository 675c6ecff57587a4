/*
 * Ties the search field, Cancel and the animator to the time zone list. SetState gives the list
 * its handler, then the zone to show, and the list empties the field itself. The animator hears of
 * focus from the field but of text from the list, whose TextChanged comes only after the rows are
 * filtered.
 */
namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The field and the time zones.</summary>
public sealed class LocationTimezoneControl : Control
{
    public EditText? EditText { get; set; }
    public Button? Cancel { get; set; }
    public LocationTimezoneList? TimezoneList { get; set; }
    public LocationSearchAnimator? Animator { get; set; }

    public void SetState(LocationTimezonePanelState state)
    {
        TimezoneList?.TimezoneChanged = state.TimezoneChanged;
        TimezoneList?.SetState(state.TimeZone);
        Animator?.SetState();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EditText?.PlaceHolder?.Text = Localization.Localize("LOCATION_TIMEZONE_PLACEHOLDER");
        EditText?.OnFocusChanged = (field, isOn, _) => Animator?.CheckState(field.Text, isOn);
        TimezoneList?.TextChanged += text => Animator?.CheckState(text, EditText?.GetFocus() == true);
        Cancel?.SetTitle(Localization.Localize("SEARCH_CANCEL"));
        Cancel?.OnButtonClick = _ =>
        {
            EditText?.Text = "";
            EditText?.TurnKeyboard(false);
        };
    }
}
