using Ostrel.Service;
using Ostrel.Service.Configs;
using Ostrel.Service.Core;

namespace Ostrel.Initializer;

/// <summary>Asks the server for the configuration and keeps who answers for it.</summary>
public sealed class ConfigInitializer
{
    public ConfigInitializer()
    {
        ConfigDataProvider = new ConfigDataProvider(ServiceInitializer.Instance<IBaseServiceStates>(),
            "config", "rateConfig", "timeOfferConfig", "timeOfferLayouts", "apps");
        RemoteConfig.Instance?.Init(ConfigDataProvider);
    }

    /// <summary>Blocks "config", "rateConfig", "timeOfferConfig", "timeOfferLayouts" and "apps".</summary>
    public IConfigDataProvider? ConfigDataProvider { get; set; }
}
