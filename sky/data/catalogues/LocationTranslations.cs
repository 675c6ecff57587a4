namespace Ostrel.Sky;

/// <summary>The names of a city.</summary>
public sealed class LocationTranslations : LocationColumns<string>;
