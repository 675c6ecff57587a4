/*
 * Ties the names used by the general menu to settings, texts and actions. InitParameters fills one
 * table for each kind of value. The place row gets its texts from GetLocationName and
 * GetLocationComment, which look up the current location at each call, and the actions open
 * further panels through NavigationManager.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Place, units, sounds and controls.</summary>
public sealed class GeneralMenuController : MenuController
{
    /// <summary>
    /// These three fields belong together: _comment is the text for this place in _commentLanguage.
    /// The starting values agree with the empty comment that a missing place gets.
    /// </summary>
    private Location? _commented;
    private string _commentLanguage = "";
    private string _comment = "";

    /// <summary>What this machine can't do isn't offered: it has no motor to vibrate, and no camera framework.</summary>
    public override bool IsItemVisible(string? name) => name switch
    {
        "Vibration" or "ARKitUsage" => false,
        "ActivateOrvidByMovement" => ServiceInitializer.Instance<OrvidSwitcher>()?.EnoughSensors == true && !Platform.Sensors.IsController,
        _ => true,
    };

    /// <summary>
    /// The order counts: a User place with an empty name fails the Length test and gets the manual
    /// title. A null place matches no property pattern and ends in the last case.
    /// </summary>
    public static string GetLocationName() => CurrentLocation switch
    {
        { Kind: Location.Type.GPS } => Localization.Localize("LOCATION_TITLE_CURRENT"),
        { Kind: Location.Type.User, Name: { Length: > 0 } name } => name,
        { Kind: Location.Type.User } => Localization.Localize("LOCATION_TITLE_MANUAL"),
        _ => Localization.Localize("LOCATION_TITLE_NOT_SET"),
    };

    /// <summary>The country, or the coordinates of a place that has none.</summary>
    public string GetLocationComment()
    {
        // A row asks in every frame.
        var (place, language) = (CurrentLocation, Localization.ActiveLanguage);
        // Compares the object and not its values, so a change of place has to bring a new Location
        // to be seen here.
        if (ReferenceEquals(place, _commented) && language == _commentLanguage)
            return _comment;
        (_commented, _commentLanguage) = (place, language);
        // A missing or default place gives an empty text. A Country of "X" is looked up as
        // "iso3166_X" in the table "iso".
        return _comment = place == null || place.Kind == Location.Type.Default ? ""
            : string.IsNullOrEmpty(place.Country) ? place.ToString(false) : Localization.Localize("iso3166_" + place.Country, "iso");
    }

    protected override void InitParameters()
    {
        // Without AppSettings no table is filled, not even the texts and actions that don't use
        // it.
        if (ServiceInitializer.Instance<AppSettings>() is not { } settings)
            return;
        BoolParameters = new()
        {
            ["Sounds"] = Of(settings.Sounds),
            ["Music"] = Of(settings.Music),
            ["Vibration"] = Of(settings.Vibration),
            ["ActivateOrvidByMovement"] = Of(settings.ActivateOrvidByMovement),
            ["ARKitUsage"] = Of(settings.IsARKitAllowedInOrvid),
            ["TimeMachineWithSeconds"] = Of(settings.TimeMachineWithSeconds),
            ["SaveToGallery"] = Of(settings.AgreeSaveToGallery),
        };
        // The methods themselves are passed, not their results, so a row gets the place of the
        // moment.
        StringParameters = new() { ["Location"] = new(GetLocationName), ["LocationComment"] = new(GetLocationComment) };
        // TemperatureUnits reads 1 while IsFahrenheit is on and 0 otherwise; writing 1 turns it
        // on, any other number off.
        IntParameters = new()
        {
            ["TemperatureUnits"] = Second(settings.IsFahrenheit),
            ["LengthUnits"] = Second(settings.IsImperial),
            ["FLBPlace"] = Of(settings.FLBPlace),
        };
        MenuActions = new() { ["OpenLocation"] = _ => OpenLocation(), ["OpenLanguage"] = _ => OpenLanguage() };
    }

    /// <summary>
    /// Null while there is no ISkyCore, which both location texts allow for.
    /// </summary>
    private static Location? CurrentLocation => ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.CurrentLocation;

    private static void OpenLocation() => ServiceInitializer.Instance<NavigationManager>()?.Open(new LocationPickPanelState(NavigationSource.Menu));

    private static void OpenLanguage() => ServiceInitializer.Instance<NavigationManager>()?.Open(new LanguageMenuState(NavigationSource.Menu, 0));

    /// <summary>On is the second of two choices.</summary>
    private static MenuParameter<int> Second(BoolState state) => new(() => state.Value ? 1 : 0, value => state.Value = value == 1);
}
