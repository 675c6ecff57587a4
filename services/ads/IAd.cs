namespace Ostrel.Service.Ads;

/// <summary>A message of the maker's own, as the server sends it.</summary>
public interface IAd
{
    /// <summary>Of this showing, by which the server hears of it.</summary>
    string Id { get; }
    string CampaignId { get; }
    string AdId { get; }

    /// <summary>Its buttons.</summary>
    IReadOnlyList<AdAction> Actions { get; }
    DateTime ExpiresAt { get; }

    /// <summary>Opportunities that pass before it is shown.</summary>
    int TriggerCountDelay { get; }

    /// <summary>Seconds from the start of the program.</summary>
    int SessionStartDelay { get; }

    /// <summary>Starts of the program since it was installed.</summary>
    int InitialSessionsCountDelay { get; }
    bool IsExpired { get; }

    /// <summary>All that it shows is there.</summary>
    bool IsReady { get; }

    /// <summary>Begins to fetch what it shows, unless that is there or on its way.</summary>
    void Prepare(IInterfaceProvider? interfaceProvider);
}
