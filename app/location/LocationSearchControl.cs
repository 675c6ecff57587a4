namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The field, the cities and the button that takes the chosen one.</summary>
public sealed class LocationSearchControl : Control
{
    private Location? _selectedLocation;

    // The text for which Return has chosen the first city.
    private string? _taken;
    private bool _isReturn;

    public event LocationChangedHandler? LocationChanged;
    public event Action? CoordinatesWanted;

    public EditText? EditText { get; set; }
    public Button? Cancel { get; set; }
    public LocationList? LocationList { get; set; }
    public LocationSearchAnimator? Animator { get; set; }
    public ButtonDisabled? SaveButton { get; set; }

    /// <summary>Stands in place of the cities, with another way to a place.</summary>
    public Control? NothingFound { get; set; }
    public Button? Coordinates { get; set; }

    /// <summary>Each visit begins with all cities and nothing chosen.</summary>
    public void SetState(LocationChangedHandler? handler)
    {
        EditText?.Text = "";
        LocationChanged = handler;
        LocationList?.Begin();
        Animator?.SetState();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EditText?.PlaceHolder?.Text = Localization.Localize("LOCATION_PLACEHOLDER");
        EditText?.OnFocusChanged = (field, isOn, _) => Animator?.CheckState(field.Text, isOn);
        EditText?.OnReturn = TakeFirst;
        Coordinates?.SetTitle(Localization.Localize("LOCATION_MODE_COORDINATES"));
        Coordinates?.OnButtonClick = _ => CoordinatesWanted?.Invoke();
        LocationList?.TextChanged += text =>
        {
            Animator?.CheckState(text, EditText?.GetFocus() == true);
            NothingFound?.SetActive(LocationList.ItemCount(0) == 0);
            _taken = null;
        };
        LocationList?.LocationSelected += Select;
        Cancel?.SetTitle(Localization.Localize("SEARCH_CANCEL"));
        Cancel?.OnButtonClick = _ =>
        {
            EditText?.Text = "";
            EditText?.TurnKeyboard(false);

            // Among all cities nobody sees what is still chosen, and "Done" would go there.
            LocationList?.ResetSelectedLocation();
        };
        SaveButton?.SetTitle(Localization.Localize("LOCATION_BUTTON_DONE"));
        SaveButton?.OnButtonClick = _ => Finish();
    }

    /// <summary>Return chooses the first of the cities that were found, and once more it is "Done". The field keeps the keys for who types on.</summary>
    private bool TakeFirst(EditText field)
    {
        if (LocationList is not { } list || field.Text.Length == 0 || list.ItemCount(0) == 0)
            return false;
        if (_taken == field.Text)
        {
            Finish();
            return false;
        }

        (_taken, _isReturn) = (field.Text, true);
        list.ScrollToItem(0, 0, false);
        list.OnItemClick(0, 0);
        _isReturn = false;
        return false;
    }

    private void Finish()
    {
        if (_selectedLocation != null)
            LocationChanged?.Invoke(_selectedLocation);
    }

    private void Select(Location? location)
    {
        _selectedLocation = location;
        SaveButton?.Enabled = location != null;
        if (_isReturn)
            return;
        EditText?.TurnKeyboard(false);

        // Thousands of cities lie between the row and the button.
        if (location != null && SaveButton != null && SceneObject.FindAny<BaseInterface>() is { KeyboardControl: not null } root)
            root.LeadKeyboardTo(SaveButton);
    }
}
