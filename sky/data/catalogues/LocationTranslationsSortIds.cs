namespace Ostrel.Sky;

/// <summary>The places of a city in the lists of the languages.</summary>
public sealed class LocationTranslationsSortIds : LocationColumns<int>;
