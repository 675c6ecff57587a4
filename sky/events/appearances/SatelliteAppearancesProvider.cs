using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Appearances;

/// <summary>Passes in which the Sun still shines on the satellite when it is dark below.</summary>
public sealed class SatelliteAppearancesProvider(Satellite satellite, INavigator? navigator, SkyObject? sun) : AppearancesProvider(satellite, navigator, sun);
