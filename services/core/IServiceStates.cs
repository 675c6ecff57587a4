namespace Ostrel.Service.Core;

/// <summary>What the servers want to know about this device besides the request context.</summary>
public interface IServiceStates : IBaseServiceStates
{
    /// <summary>Minutes from universal to local time.</summary>
    int TimeZoneOffset { get; }

    string TimeZoneName { get; }

    /// <summary>Identifiers of the maker's other programs on this device.</summary>
    string[] InstalledApps { get; }

    event StatesUpdatedEventHandler? StatesUpdated;

    void Update();
}
