using Ostrel.Service.Configs;

namespace Ostrel.Initializer;

/// <summary>Asks the server for the configuration and keeps who answers for it.</summary>
public sealed class ConfigInitializer
{
    /// <summary>Blocks "config", "rateConfig", "timeOfferConfig", "timeOfferLayouts" and "apps".</summary>
    public IConfigDataProvider? ConfigDataProvider { get; set; }
}
