namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>How much room the search field has.</summary>
public enum LocationSearchState { NoFocusNoText, FocusOrText }
